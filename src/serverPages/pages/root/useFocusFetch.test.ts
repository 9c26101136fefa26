import type { PageRouteParams } from '@/network/wire/pageRoute';
import { addressAfterLeaving, fetchOptions, isFetchDue, isRefreshUsedOnce } from './useFocusFetch';

const url = '/a?showToast=true&b=1';
const intentCloseData = { intentPayData: {} };

test.each<[string, Partial<PageRouteParams>, Partial<PageRouteParams>, boolean]>([
  ['another address', {}, { url: '/b' }, true],
  ['the same parameters, given anew', {}, {}, true],
  ['a wish to refresh', {}, { refreshPage: 'HARD_REFRESH' }, true],
  ['a fulfilled wish', { refreshPage: 'HARD_REFRESH' }, { refreshPage: undefined }, false],
  ['a toast that was shown', { intentCloseData }, { url: '/a?b=1' }, false],
  ['a fulfilled wish beside a new one', { intentCloseData }, { refreshPage: true }, true],
])('a fetch after %s', (_, before, now, isDue) => {
  const setting = (params: object) => ({ params: { url, ...params }, isOnline: true });
  expect(isFetchDue(setting(before), setting(now), false)).toBe(isDue);
});

test('a fetch is due in front and when the connection changes, and a hard refresh only once', () => {
  const now = { params: { url }, isOnline: true };
  const wish = { ...now, params: { url, refreshPage: 'HARD_REFRESH' as const } };
  expect(isFetchDue(undefined, now, true)).toBe(true);
  expect(isFetchDue({ ...now, isOnline: false }, now, true)).toBe(true);
  expect(isFetchDue({ ...now, isOnline: false }, now, false, true)).toBe(false);
  expect(isFetchDue(now, wish, true)).toBe(false);
  expect(isFetchDue(now, { ...wish, params: { ...wish.params, url: '/b' } }, true)).toBe(true);
});

test.each<[Partial<PageRouteParams>, object, boolean]>([
  [{ refreshPage: true }, { refreshType: 'SOFT_REFRESH', exponentialBackoffFactor: 0 }, false],
  [{ refreshPage: false, noTimeout: true }, { refreshType: 'NO_REFRESH', noTimeout: true }, true],
  [{ clientRefetchPage: true }, { exponentialBackoffFactor: 1, reFetched: undefined }, false],
  [{ isBottomBar: true }, { reFetched: false }, false],
])('%j asks for %j', (params, options, isUsedOnce) => {
  const given = { url, ...params };
  const state = { isBackInFront: true, heldBackoffFactor: 1 };
  expect(fetchOptions(given, state)).toMatchObject(options);
  expect(isRefreshUsedOnce(given)).toBe(isUsedOnce);
});

test('only a tab drops the toast from its address', () => {
  expect(addressAfterLeaving({ url, isBottomBar: true })).toBe('/a?b=1');
  expect(addressAfterLeaving({ url })).toBe(url);
});
