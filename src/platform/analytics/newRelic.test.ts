import { phone } from '@/native/simulated/phone';
import { version } from '../../../package.json';
import { initializeNewRelic } from './newRelic';

test('the agent is started without a look at the answers, which carry tokens', async () => {
  initializeNewRelic();
  await new Promise(setImmediate);
  expect(phone.events).toMatchObject([
    { type: 'start', attributes: { httpResponseBodyCaptureEnabled: false } },
    { type: 'appVersion', name: version },
    { type: 'trackedHeaders' },
  ]);
});
