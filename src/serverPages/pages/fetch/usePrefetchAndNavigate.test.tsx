import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import type { Place } from '@/navigation/place';
import type { Action } from '@/network/wire/action';
import type { PageFetchRequest } from '@/network/wire/page';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import * as navigationCases from '@/serverPages/actions/navigationCases';
import { PageCacheMap } from '../cache/pageCache';
import { usePrefetchAndNavigate } from './usePrefetchAndNavigate';

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

const open = jest.spyOn(navigationCases, 'openPageForView').mockResolvedValue();
let asked: PageFetchRequest[];
let answer: (body: unknown, status?: number) => void;

beforeEach(() => {
  asked = [];
  globalThis.fetch = (_, init) =>
    new Promise((resolve) => {
      asked.push(JSON.parse(init?.body as string) as PageFetchRequest);
      answer = (body, status = 200) => resolve(new Response(JSON.stringify(body), { status }));
    });
  open.mockClear();
  store.dispatch(updateInternetConnection(true));
  PageCacheMap.resetCacheMap();
});

const card: Action = {
  type: 'NAVIGATION',
  url: '/card?id=1',
  params: { requestContext: { lead: 'L1' } },
};
const goOffline = () => store.dispatch(updateInternetConnection(false));
const page = { RESPONSE: { slots: [{}], pageData: { hardTTL: 9, pageNudges: { AUDIO: {} } } } };

async function trigger(action: Action, place?: Place) {
  const onError = jest.fn();
  const { result } = await renderHook(() => usePrefetchAndNavigate(place), { wrapper });
  await act(async () =>
    result.current.triggerPreFetchAndNavigate(action, onError, { route: 'home', mode: 'clear' }),
  );
  return { result, onError };
}

test('the screen opens once, when its page is in the cache', async () => {
  const { result, onError } = await trigger(card);
  await waitFor(() => expect(asked).toHaveLength(1));
  expect(asked[0]).toEqual({ pageUri: '/card?id=1', requestContext: { lead: 'L1' } });
  expect(result.current.loading).toBe(true);
  open.mockImplementationOnce(async () => {
    expect(PageCacheMap.read('/card')).toMatchObject({
      queryParams: 'id=1',
      requestContext: { lead: 'L1' },
      data: page.RESPONSE,
    });
  });
  await act(async () => answer(page));
  await waitFor(() => expect(result.current.loading).toBe(false));
  await act(async () => goOffline());
  await act(async () => store.dispatch(updateInternetConnection(true)));
  expect(open.mock.calls).toEqual([
    [card, { route: 'home', mode: 'clear', navigationMode: 'clear' }],
  ]);
  expect(onError).not.toHaveBeenCalled();
});

test.each<[string, Action, () => void, string]>([
  [
    'an action that opens no page',
    { type: 'REFRESH', url: '/card' },
    () => {},
    'SOMETHING_WENT_WRONG_GO_BACK',
  ],
  [
    'an action without an address',
    { type: 'NAVIGATION' },
    () => {},
    'SOMETHING_WENT_WRONG_GO_BACK',
  ],
  ['a call that the server refuses', card, () => answer({}, 500), 'SOMETHING_WENT_WRONG'],
  ['an answer without a page', card, () => answer({}), 'SOMETHING_WENT_WRONG'],
  ['a connection that is lost during the call', card, goOffline, 'NO_INTERNET'],
])('%s is reported to the caller once', async (_, action, end, failure) => {
  const { result, onError } = await trigger(action);
  await act(async () => end());
  await waitFor(() => expect(onError.mock.calls).toEqual([[failure]]));
  expect(result.current).toMatchObject({ loading: false, error: failure });
  await act(async () => goOffline());
  expect(onError).toHaveBeenCalledTimes(1);
  expect(open).not.toHaveBeenCalled();
});

test('a screen that has closed meanwhile opens no page', async () => {
  const { onError } = await trigger(card, { name: 'home', key: 'closed' });
  await waitFor(() => expect(asked).toHaveLength(1));
  await act(async () => answer(page));
  expect(open).not.toHaveBeenCalled();
  expect(onError).not.toHaveBeenCalled();
});
