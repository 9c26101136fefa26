/*
 * Checks the rules behind `useFocusFetch` without rendering a screen: whether a change starts a
 * fetch, which options the fetch gets, and what is cleared afterwards. The cases pass in plain
 * values for what the hook remembers between effects.
 */
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { addressAfterLeaving, fetchOptions, isFetchDue, isOneTimeRefresh } from './useFocusFetch';

/**
 * The toast comes first in the query, so dropping it must still leave `?b=1`.
 */
const url = '/a?showToast=true&b=1';
const intentCloseData = { intentPayData: {} };

test.each<[string, Partial<PageRouteParams>, Partial<PageRouteParams>, boolean]>([
  ['the address changes', {}, { url: '/b' }, true],
  ['the same parameters are set again', {}, {}, true],
  ['a refresh is requested', {}, { refreshPage: 'HARD_REFRESH' }, true],
  [
    'a finished refresh is cleared',
    { refreshPage: 'HARD_REFRESH' },
    { refreshPage: undefined },
    false,
  ],
  ['a shown toast is cleared', { intentCloseData }, { url: '/a?b=1' }, false],
  ['one request is cleared and another is added', { intentCloseData }, { refreshPage: true }, true],
])('when %s (%j to %j), the page is fetched: %p', (_, before, now, isDue) => {
  // Builds a new `params` object on each call. Setting equal parameters again gives an empty list
  // of changes, which starts a fetch; a list of used-up parameters alone doesn't.
  const setting = (params: object) => ({ params: { url, ...params }, isOnline: true });
  expect(isFetchDue(setting(before), setting(now), false)).toBe(isDue);
});

test('a page is fetched on focus and after a connection change, but no second hard refresh starts', () => {
  const now = { params: { url }, isOnline: true };
  const hardRefresh = { ...now, params: { url, refreshPage: 'HARD_REFRESH' as const } };
  expect(isFetchDue(undefined, now, true)).toBe(true);
  expect(isFetchDue({ ...now, isOnline: false }, now, true)).toBe(true);
  // Both settings share one `params` object. While the PIN page is up, that identity rules out the
  // fetch before the connection is compared.
  expect(isFetchDue({ ...now, isOnline: false }, now, false, true)).toBe(false);
  expect(isFetchDue(now, hardRefresh, true)).toBe(false);
  // The address changes too, so the running hard refresh doesn't hold this fetch back.
  const otherPage = { ...hardRefresh, params: { ...hardRefresh.params, url: '/b' } };
  expect(isFetchDue(now, otherPage, true)).toBe(true);
});

test.each<[Partial<PageRouteParams>, object, boolean]>([
  [{ refreshPage: true }, { refreshType: 'SOFT_REFRESH', exponentialBackoffFactor: 0 }, false],
  [{ refreshPage: false, noTimeout: true }, { refreshType: 'NO_REFRESH', noTimeout: true }, true],
  [{ clientRefetchPage: true }, { exponentialBackoffFactor: 1, reFetched: undefined }, false],
  [{ isBottomBar: true }, { reFetched: false }, false],
])('the parameters %j lead to a fetch with %j', (params, options, isOneTime) => {
  const given = { url, ...params };
  // The held factor of 1 reaches the options only with `clientRefetchPage`; the first case gets 0.
  const state = { isBackInFront: true, heldBackoffFactor: 1 };
  expect(fetchOptions(given, state)).toMatchObject(options);
  expect(isOneTimeRefresh(given)).toBe(isOneTime);
});

test('a tab that loses the focus drops the toast from its address, but other pages keep it', () => {
  expect(addressAfterLeaving({ url, isBottomBar: true })).toBe('/a?b=1');
  expect(addressAfterLeaving({ url })).toBe(url);
});
