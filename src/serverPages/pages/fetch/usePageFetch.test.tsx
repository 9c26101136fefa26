/*
 * Runs the page fetch hook against the app's store and page cache, with a fake `fetch` that leaves
 * requests open. A test opens one or more screens, starts fetches, and then takes the open
 * requests one by one to answer or refuse them, so it controls the order in which answers arrive.
 * What a screen shows is reduced to one word, such as a title or an error. The store and the cache
 * outlive a test, so they are reset before the next one.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { dataSyncWriters } from '@/db/dataSyncWriters';
import type { PageFetchRequest, PageResponse } from '@/network/wire/page';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { userSignedOut } from '@/session/session';
import { PageCacheMap, writePage } from '../cache/pageCache';
import { PageRepository } from '../cache/PageRepository';
import type { PageFetchOptions } from './PageAddress';
import { usePageFetch } from './usePageFetch';

/**
 * All screens of a test share this store, so a sign-out or a lost connection reaches every screen
 * that is open.
 */
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

/** The requests that the test hasn't answered yet, with the oldest first. */
let waiting: { request: PageFetchRequest; answer: (body: object, status?: number) => void }[];

beforeEach(async () => {
  waiting = [];
  // The promise stays pending until the test calls `answer`, which makes it possible to act while
  // a request is running.
  globalThis.fetch = (_, init) =>
    new Promise((resolve) => {
      // The body has been through JSON, so fields that were `undefined` are gone from the request
      // that the tests compare.
      const request = JSON.parse(init?.body as string) as PageFetchRequest;
      const answer = (body: object, status = 200) =>
        resolve(new Response(JSON.stringify(body), { status }));
      waiting.push({ request, answer });
    });
  // One of the tests goes offline in the shared store, and the others need a connection.
  store.dispatch(updateInternetConnection(true));
  store.dispatch(userSignedOut());
  // Both layers have to be emptied. A copy left in the database would be found by the next test
  // that fetches the same path, even with an empty map.
  PageCacheMap.resetCacheMap();
  await PageRepository.resetDB();
});

/**
 * The limits are far longer than a test takes, so a copy written here is still fresh, and a plain
 * fetch of it sends no request. `pageData` is spread last and can override the title and the
 * limits.
 */
const page = (title: string, pageData = {}): PageResponse => ({
  pageData: { pageTitle: title, pageTTL: 60_000, hardTTL: 600_000, ...pageData },
  slots: [{ elementId: title }],
});

/**
 * `opening` goes to the hook on its first render, before any fetch. This lets a test check what a
 * screen shows at once.
 */
async function openScreen(opening?: Parameters<typeof usePageFetch>[0]) {
  const { result, unmount } = await renderHook(() => usePageFetch(opening), { wrapper });
  const shown = () => {
    const { page: inView, loading, error } = result.current;
    // The page comes first, so an error or a loader is reported only if there is no title to show.
    // A failed refresh behind a visible page therefore still gives the title.
    return inView?.pageData?.pageTitle ?? error ?? (loading ? 'loading' : 'nothing');
  };
  return {
    result,
    unmount,
    shown,
    // `act` lets the updates that follow the call settle, so tests can check `shown()` directly
    // afterwards.
    fetch: (url: string, options?: PageFetchOptions) =>
      act(async () => result.current.fetch(url, options)),
    shows: (expected: string) => waitFor(() => expect(shown()).toBe(expected)),
  };
}

/**
 * Takes the oldest open request out of the list, so a later `noRequest` sees only the requests
 * that no test step has dealt with.
 */
async function nextRequest() {
  await waitFor(() => expect(waiting).not.toHaveLength(0));
  const [next] = waiting.splice(0, 1);
  if (!next) {
    throw new Error('No request was sent');
  }
  return {
    request: next.request,
    // `null` stands for a successful answer that has no page, unlike `refuse`, which fails with
    // status 500.
    answer: (RESPONSE: PageResponse | null) => act(async () => next.answer({ RESPONSE })),
    refuse: () => act(async () => next.answer({}, 500)),
  };
}

const noRequest = async () => {
  // Gives timers and database reads time to cause a request. The end of work, for example, takes
  // effect in a timer of its own and not in the call that ends it.
  await act(async () => new Promise((resolve) => setTimeout(resolve, 20)));
  expect(waiting).toEqual([]);
};

test('a page from the server has its nudges, and the next visit shows its copy at once without them', async () => {
  const first = await openScreen();
  expect(first.shown()).toBe('loading');
  await first.fetch('/one?a=1', { requestContext: { b: 2, c: undefined }, reFetched: false });
  const { request, answer } = await nextRequest();
  expect(request).toEqual({ pageUri: '/one?a=1', requestContext: { b: 2 }, reFetched: false });
  const nudges = { pageNudges: { AUDIO: { resource: 'x' } } };
  await answer(page('One', nudges));
  await first.shows('One');
  expect(first.result.current).toMatchObject({ isCached: false, page: { pageData: nudges } });

  // `c` was `undefined` in the first fetch and is left out here, and both still count as the same
  // page.
  const opening = { url: '/one?a=1', requestContext: { b: 2 } };
  const second = await openScreen(opening);
  expect(second.shown()).toBe('One');
  // The copy is stored without the nudges, so they don't appear again on a later visit.
  expect(second.result.current.page?.pageData?.pageNudges).toBeUndefined();

  // After a restart the copy comes from the database.
  PageCacheMap.resetCacheMap();
  const third = await openScreen(opening);
  // The database can't be read during the first render, so the screen starts with a loader until
  // the fetch has found the copy.
  expect(third.shown()).toBe('loading');
  await third.fetch(opening.url, opening);
  await third.shows('One');
  expect(third.result.current.isCached).toBe(true);
  await noRequest();
});

test('a screen never shows another receipt that has the same path', async () => {
  const screen = await openScreen();
  await screen.fetch('/receipt?id=A');
  const a = await nextRequest();
  await screen.fetch('/receipt?id=B');
  const b = await nextRequest();
  await a.answer(page('A'));
  // The screen has moved on to B, but the answer for A is still worth caching. The cache is read
  // by path alone, and the entry's query tells which receipt it holds.
  await waitFor(() => expect(PageCacheMap.read('/receipt')?.queryParams).toBe('id=A'));
  expect(screen.shown()).toBe('loading');
  await b.refuse();
  await screen.shows('SOMETHING_WENT_WRONG');
  expect(screen.result.current.isApiError).toBe(true);

  await screen.fetch('/receipt?id=A');
  expect(screen.shown()).toBe('A');
  // "NO_REFRESH" accepts a copy of any age, but the cached one belongs to A. For B there is no
  // copy, so a request is needed.
  await screen.fetch('/receipt?id=B', { refreshType: 'NO_REFRESH' });
  expect(screen.shown()).toBe('loading');
  await (await nextRequest()).answer(page('B'));
  await screen.shows('B');
});

test('a page stays on screen during a refresh, after a failure or an empty answer, and when its toast ends', async () => {
  const screen = await openScreen();
  await screen.fetch('/tab?x=1&showToast=Done&toastType=INFO');
  await (await nextRequest()).answer(page('Tab'));
  await screen.shows('Tab');
  // Without the toast parameters the address still counts as the same page, so the page stays
  // while the new request runs.
  await screen.fetch('/tab?x=1');
  expect(screen.shown()).toBe('Tab');
  await (await nextRequest()).refuse();
  await waitFor(() => expect(screen.result.current.isApiError).toBe(true));
  expect(screen.shown()).toBe('Tab');
  await screen.fetch('/tab?x=1', { refreshType: 'SOFT_REFRESH' });
  // An answer without page data has nothing to show, and it must not replace the visible page.
  await (await nextRequest()).answer({ slots: [] });
  expect(screen.shown()).toBe('Tab');

  await screen.fetch('/tab?x=1', { refreshType: 'HARD_REFRESH' });
  expect(screen.shown()).toBe('loading');
  expect(PageCacheMap.read('/tab')).toBeNull();
  // After the hard refresh there is no page left to fall back on, so the same kind of empty answer
  // now leads to an error.
  await (await nextRequest()).answer(null);
  await screen.shows('SOMETHING_WENT_WRONG');
});

test('the answer to an older request never replaces the answer to a newer one', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  const old = await nextRequest();
  // A plain fetch would send nothing while the first request is running. A refresh is sent anyway,
  // which leaves two requests open.
  await screen.fetch('/one', { refreshType: 'SOFT_REFRESH' });
  await (await nextRequest()).answer(page('New'));
  await screen.shows('New');
  await old.answer(page('Old'));
  await noRequest();
  expect(screen.shown()).toBe('New');
  // The late answer must not reach the cache either, or the next visit would show the old page.
  expect(PageCacheMap.read('/one')?.data.pageData?.pageTitle).toBe('New');
});

test('new answers wait while work runs on the open page, and then the newest one is shown', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  await (await nextRequest()).answer(page('Copy'));
  const { beginWork } = screen.result.current;
  const endPin = beginWork({ waitsForUser: true });
  const endCall = beginWork();
  // Both answers arrive during the work. The second takes the place of the first, so "Fresh" is
  // never shown.
  for (const title of ['Fresh', 'Newest']) {
    await screen.fetch('/one', { refreshType: 'SOFT_REFRESH' });
    await (await nextRequest()).answer(page(title));
  }
  // Two pieces of work are running, and ending one leaves the count at 1. The page may be replaced
  // when the count reaches 0.
  endPin();
  await noRequest();
  expect(screen.shown()).toBe('Copy');
  endCall();
  await screen.shows('Newest');
  await noRequest();
});

test('a page that was requested before a successful call is neither shown nor cached, but requested again', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  await (await nextRequest()).answer(page('Off'));
  await screen.fetch('/one', { refreshType: 'SOFT_REFRESH' });
  const outdated = await nextRequest();
  // The change has to be later than the start of the request, not equal to it. If both fell into
  // the same millisecond, the answer would count as up to date, so one millisecond is added.
  screen.result.current.beginWork()({ time: Date.now() + 1, concernsPage: false });
  await outdated.answer(page('Still off'));
  const again = await nextRequest();
  expect(screen.shown()).toBe('Off');
  expect(PageCacheMap.read('/one')?.data.pageData?.pageTitle).toBe('Off');
  // The repeated request may fail too. The page from before the change then stays, because it is
  // better than an error.
  await again.refuse();
  expect(screen.shown()).toBe('Off');
  await screen.fetch('/one', { refreshType: 'SOFT_REFRESH' });
  await (await nextRequest()).answer(page('On'));
  await screen.shows('On');
  await noRequest();
});

test('after a call that has changed its page, the next visit fetches the page again', async () => {
  const first = await openScreen();
  await first.fetch('/one');
  await (await nextRequest()).answer(page('Off'));
  // The copy is only milliseconds old, so without this change the next visit would send no
  // request.
  first.result.current.beginWork()({ time: Date.now(), concernsPage: true });
  const second = await openScreen();
  await second.fetch('/one');
  expect(second.shown()).toBe('Off');
  await (await nextRequest()).answer(page('On'));
  await second.shows('On');
});

test('a page that was requested because of a call’s answer is up to date and is shown', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  await (await nextRequest()).answer(page('Off'));
  const endCall = screen.result.current.beginWork();
  // The time is taken before the refresh is requested, although the work ends after it. The change
  // is counted after the request began, but its time isn't later than the start, so the answer
  // isn't outdated.
  const change = { time: Date.now(), concernsPage: false };
  await screen.fetch('/one', { refreshType: 'SOFT_REFRESH' });
  const refresh = await nextRequest();
  endCall(change);
  await refresh.answer(page('On'));
  await screen.shows('On');
  await noRequest();
});

test('a newer copy from the cache also waits while work runs on the open page', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  await (await nextRequest()).answer(page('Old'));
  // The copy needs a later time than the page on the screen to count as newer.
  await new Promise((resolve) => setTimeout(resolve, 5));
  // Writes to the cache directly, as if another screen had fetched the page. The fetch below then
  // finds a fresh copy and needs no request.
  await writePage('/one', page('New'));
  const endCall = screen.result.current.beginWork();
  await screen.fetch('/one');
  expect(screen.shown()).toBe('Old');
  endCall();
  await screen.shows('New');
  await noRequest();
});

test('a hard refresh removes the page only after the work on the page has ended', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  await (await nextRequest()).answer(page('Old'));
  const endCall = screen.result.current.beginWork();
  await screen.fetch('/one', { refreshType: 'HARD_REFRESH' });
  // The request waits as well as the removal, so nothing is sent until the work has ended.
  await noRequest();
  expect(screen.shown()).toBe('Old');
  endCall();
  await screen.shows('loading');
  await (await nextRequest()).answer(page('New'));
  await screen.shows('New');
  await noRequest();
});

test('an answer that was waiting when the user signed out is never shown', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  await (await nextRequest()).answer(page('Old'));
  const endCall = screen.result.current.beginWork();
  await screen.fetch('/one', { refreshType: 'SOFT_REFRESH' });
  await (await nextRequest()).answer(page('For Asha'));
  // The sign-out has to come before the end of the work, because ending the work would otherwise
  // show the waiting answer. Afterwards the screen asks for its page again.
  store.dispatch(userSignedOut());
  endCall();
  await (await nextRequest()).answer(page('For Kabir'));
  await screen.shows('For Kabir');
});

test('a page that is never cached is fetched until an answer has come, and later only on demand', async () => {
  const url = '/kv_rewards/cashback';
  const screen = await openScreen();
  await screen.fetch(url);
  await (await nextRequest()).refuse();
  await screen.shows('SOMETHING_WENT_WRONG');
  // The refused request doesn't count as a fetch of the page, so the same call sends another one.
  // After an answer it sends nothing.
  await screen.fetch(url);
  await (await nextRequest()).answer(page('Rewards'));
  await screen.shows('Rewards');
  await screen.fetch(url);
  await noRequest();
  expect(PageCacheMap.read(url)).toBeNull();
  // `reFetched: false` overrides what the screen remembers, which is how a caller demands a new
  // answer.
  await screen.fetch(url, { reFetched: false });
  await (await nextRequest()).answer(page('New rewards'));
  await screen.shows('New rewards');
});

test('a screen says that there is no connection, and shows its page when the connection is back', async () => {
  const screen = await openScreen();
  await screen.fetch('/one');
  const lost = await nextRequest();
  await act(async () => store.dispatch(updateInternetConnection(false)));
  // The fetch offline also gives up on the running request. Otherwise the fetch after the
  // reconnection would wait for an answer that may never come.
  await screen.fetch('/one');
  await screen.shows('NO_INTERNET');
  await act(async () => store.dispatch(updateInternetConnection(true)));
  await screen.fetch('/one');
  expect(screen.result.current.loading).toBe(true);
  const { answer } = await nextRequest();
  // This refusal belongs to a request that is no longer the last one, so it must not end the
  // loading of the new one.
  await lost.refuse();
  expect(screen.result.current.loading).toBe(true);
  await answer(page('One'));
  await screen.shows('One');
});

test('if the database can’t be read, the page is fetched', async () => {
  const read = jest.spyOn(PageRepository, 'readFromDB').mockRejectedValue(new Error('no database'));
  const screen = await openScreen();
  // Any copy would do for "NO_REFRESH", so a request proves that the failed read is treated as a
  // missing copy.
  await screen.fetch('/one', { refreshType: 'NO_REFRESH' });
  await (await nextRequest()).answer(page('One'));
  await screen.shows('One');
  read.mockRestore();
});

test('a logout drops all running fetches, and an open screen fetches its page again', async () => {
  const left = await openScreen();
  await left.fetch('/homepage');
  const first = await nextRequest();
  // The request of a closed screen keeps running, and its answer could still fill the cache after
  // the sign-out.
  await left.unmount();
  const screen = await openScreen();
  await screen.fetch('/login');
  const second = await nextRequest();
  store.dispatch(userSignedOut());
  await first.answer(page('Home of Asha'));
  await second.answer(page('Login of Asha'));
  // The open screen alone asks again. The answers of the old session are checked below to have
  // left nothing in the store or in the cache.
  const { request, answer } = await nextRequest();
  expect(request.pageUri).toBe('/login');
  expect(store.getState().homepageCache.page).toBeUndefined();
  expect(PageCacheMap.pageCacheMap.size).toBe(0);
  await answer(page('Login'));
  await screen.shows('Login');
  await noRequest();
});

test('data for the app’s stores is requested with the page and stored when it comes', async () => {
  const payee = jest.fn();
  const accounts = jest.fn();
  dataSyncWriters.register('KVUPI__PAYEE_DETAILS_STATIC', payee);
  dataSyncWriters.register('KVUPI__PAYER_ACCOUNT_STATIC', accounts);
  // The stub returns the same request for whatever type it is asked for, so the number of equal
  // entries below shows how many types were asked for.
  upcalls.register('prepareDataSyncRequests', async (types) =>
    types.map(() => ({ type: 'KVUPI__PAYER_ACCOUNT_STATIC' })),
  );
  const screen = await openScreen();
  const whitelist = { type: 'KVCBC__WHITELISTED_CONTACTS', phoneNo: '' } as const;
  await screen.fetch('/upi/onboard/upi_accounts?transactionId=t1', {
    dataSyncRequests: [whitelist],
  });
  const { request, answer } = await nextRequest();
  // The screen's own requests come first. The last entry asks for the state of the transaction,
  // and its id `t1` comes from the address.
  expect(request.dataSyncRequests).toEqual([
    whitelist,
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' },
    expect.objectContaining({ policy: 'RECONCILIATION', transactionIds: ['t1'], limit: 1 }),
  ]);
  const risky = { type: 'KVUPI__PAYEE_DETAILS_STATIC', mcc: '6011' } as const;
  const dataSyncResponses = [
    risky,
    { type: 'KVUPI__PAYER_ACCOUNT_STATIC' } as const,
    { type: 'KVUPI__USER_INTENT', recentUserIntent: 'CARD' } as const,
  ];
  await answer({ ...page('Accounts'), dataSyncResponses });
  await screen.shows('Accounts');
  expect(accounts).toHaveBeenCalledTimes(1);
  // The payee's details stay out of their writer here, but the screen still gets them among its
  // responses, as the last check of this answer shows.
  expect(payee).not.toHaveBeenCalled();
  expect(store.getState().homeIntent.homeQRIntent).toBe('CARD');
  expect(screen.result.current.dataSyncResponses?.get(risky.type)).toEqual(risky);

  await screen.fetch('/homepage');
  const home = await nextRequest();
  await home.answer(page('Home'));
  // The homepage asks for its own types and not for the payer accounts that the stub would have
  // added.
  expect(home.request.dataSyncRequests?.map(({ type }) => type)).toEqual([
    'KVUPI__UPI_LITE_DETAIL',
    'KVUPI__USER_INTENT',
  ]);
});
