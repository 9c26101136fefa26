import type { PollingStatusResponse } from '@/network/wire/polling';
import { nextBodies } from './RichLoadingWidget';

const loadingBody = {
  PROCESSING: { title: { text: 'Please wait' } },
  SUCCESS: { image: { source: 'tick.png' } },
};
const steps = (...statusMap: unknown[]) =>
  ({
    actionResponseContext: { type: 'UPDATE_POLLING_CONTEXT_RESPONSE' },
    statusMap,
  }) as PollingStatusResponse;
const done = (text: string) => ({ status: 'SUCCESS', text });
const next = { status: 'PROCESSING', text: 'Next' };

test('the screen shows the last two steps of the newest answer that lists any', () => {
  let shown = nextBodies([], loadingBody);
  const texts = (answer?: PollingStatusResponse) => {
    shown = nextBodies(shown, loadingBody, answer);
    return shown.map(({ body, status }) => `${status} ${body.title?.text}`);
  };
  expect(texts()).toEqual(['PROCESSING Please wait']);
  expect(texts(steps(done('A')))).toEqual(['SUCCESS A']);
  expect(texts(steps(done('A'), done('B'), next))).toEqual(['SUCCESS B', 'PROCESSING Next']);
  expect(texts({ hasStateChanged: true })).toEqual(['SUCCESS B', 'PROCESSING Next']);
  expect(texts(steps(null, { status: 'ODD' }))).toEqual([]);
  expect(texts(steps(done('A')))).toEqual(['PROCESSING Please wait']);
});

test('steps for which the page has no content are left out', () => {
  expect(nextBodies([], undefined, steps(done('A')))).toEqual([]);
  expect(nextBodies([], { SUCCESS: {} }, steps(next, done('A')))).toHaveLength(1);
});
