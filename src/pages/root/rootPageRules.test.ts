/*
 * Checks the rules of the root page as plain functions, without rendering a screen. The tables go
 * through when to fetch, with which options, which layout to draw and what the back key does. Each
 * row gives only what matters to it, and the test body fills in the rest from neutral defaults.
 * Several rows meet more than one condition on purpose, to pin down which rule comes first.
 */
import type { PageRouteParams } from '@/network/wire/pageRoute';
import {
  addressAfterLeaving,
  chooseLayout,
  decideBackPress,
  fetchOptions,
  isFetchDue,
  isRefreshUsedOnce,
  type BackPress,
} from './rootPageRules';

/**
 * The toast flag stands before another parameter, so removing it must leave a well-formed
 * '/a?b=1'.
 */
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
  // Builds a new parameters object each time, so equality has to be found value by value. With
  // nothing changed, as in the second row, a fetch is still due.
  const setting = (params: object) => ({ params: { url, ...params }, isOnline: true });
  expect(isFetchDue(setting(before), setting(now), false)).toBe(isDue);
});

// A hard refresh is under way in all four checks. Only the third is refused, because nothing but
// the wish for another hard refresh changed; a new address beside that wish makes the fetch due
// again.
test('a fetch is due in front and when the connection changes, and a hard refresh only once', () => {
  const now = { params: { url }, isOnline: true };
  const wish = { ...now, params: { url, refreshPage: 'HARD_REFRESH' as const } };
  expect(isFetchDue(undefined, now, true)).toBe(true);
  expect(isFetchDue({ ...now, isOnline: false }, now, true)).toBe(true);
  expect(isFetchDue(now, wish, true)).toBe(false);
  expect(isFetchDue(now, { ...wish, params: { ...wish.params, url: '/b' } }, true)).toBe(true);
});

// The last column tells whether `refreshPage` is dropped after use. The value false is dropped as
// well, since it is set and is no soft refresh; a missing one leaves nothing to drop.
test.each<[Partial<PageRouteParams>, object, boolean]>([
  [{ refreshPage: true }, { refreshType: 'SOFT_REFRESH', exponentialBackoffFactor: 0 }, false],
  [{ refreshPage: false, noTimeout: true }, { refreshType: 'NO_REFRESH', noTimeout: true }, true],
  [{ clientRefetchPage: true }, { exponentialBackoffFactor: 1, reFetched: undefined }, false],
  [{ isBottomBar: true }, { reFetched: false }, false],
])('%j asks for %j', (params, options, isUsedOnce) => {
  const given = { url, ...params };
  // A factor of 1 is held in every row, yet only `clientRefetchPage` lets it through; the first
  // row expects 0.
  const state = { isBackInFront: true, heldBackoffFactor: 1 };
  expect(fetchOptions(given, state)).toMatchObject(options);
  expect(isRefreshUsedOnce(given)).toBe(isUsedOnce);
});

test('only a tab drops the toast from its address', () => {
  expect(addressAfterLeaving({ url, isBottomBar: true })).toBe('/a?b=1');
  expect(addressAfterLeaving({ url })).toBe(url);
});

const page = { slots: [{}] };
const ofType = (pageType: string) => ({ ...page, pageData: { layoutParams: { pageType } } });
/**
 * Has both a scanner and a page type with a layout of its own, to show that the scanner wins.
 */
const withCamera = {
  ...ofType('ANIMATED_MULTI_WIDGET_PAGE'),
  slots: [{}, { widget: { type: 'QRCODE_SCANNER_WIDGET' } }],
};
const errorType = 'LOW_CONNECTIVITY';

const sheet = (content: string) => ({ kind: 'SHEET', content });
const own = (name: string) => ({ kind: 'OWN', name });
const noInternet = { kind: 'ERROR', errorType: 'NO_INTERNET' };

// Rows with several reasons for a layout fix the order. A sheet shows its page despite an error,
// whereas elsewhere the error wins over the page. The ledger's path comes before the screen type,
// and the screen type before the scanner.
test.each([
  [{ screenType: 'BottomSheet', page, errorType }, sheet('PAGE')],
  [{ screenType: 'BottomSheet', isLoading: true, errorType }, sheet('LOADER')],
  [{ screenType: 'BottomSheet', errorType }, sheet('ERROR')],
  [{ screenType: 'BottomSheet' }, sheet('NOTHING')],
  [
    { screenType: 'Search', page, errorType },
    { kind: 'ERROR', errorType },
  ],
  [{ isLoading: true }, { kind: 'NOTHING' }],
  [{ screenType: 'WebView' }, own('WebView')],
  [{ screenType: 'WebView', isOnline: false }, noInternet],
  [{ path: '/txn/history_v3', screenType: 'Search', page }, own('LEDGER')],
  [{ path: '/txn/history_v3', page, hasLedgerFilter: false }, { kind: 'LIST' }],
  [{ screenType: 'Search', page: withCamera }, own('Search')],
  [{ page: withCamera }, own('CAMERA')],
  [{ page: ofType('SPLIT_BOTTOM_SHEET_VIEW') }, own('SPLIT_BOTTOM_SHEET_VIEW')],
  [{ screenType: 'CustomBottomSheet', page: ofType('Search') }, { kind: 'LIST' }],
])('the layout of %j', (state, layout) => {
  // The ledger filter is on unless a row turns it off, so the first ledger row gets 'LEDGER' and
  // the second falls through to the plain list.
  const plain = { path: '/a', isLoading: false, isOnline: true, hasLedgerFilter: true };
  expect(chooseLayout({ ...plain, ...state })).toMatchObject(layout);
});

const details = '/txn/details_v3?id=1';

/**
 * Flattens the parameters, so that a row can name the address, screen type and `backDisabled` next
 * to the rest of the state.
 */
interface Case extends Partial<Omit<Parameters<typeof decideBackPress>[0], 'params'>> {
  url: string;
  screenType?: string;
  backDisabled?: unknown;
}

// Only the boolean true holds the press back; the text 'true' passes it on. 'INTENT' in the
// address exempts '/txn/details_v2' from going home, but not '/txn/request/details'.
test.each<[Case, BackPress]>([
  [{ url: details, hasBackAction: true }, 'RUN_ACTION'],
  [{ url: details, backDisabled: true }, 'STAY'],
  [{ url: '/a', backDisabled: 'true' }, 'PASS_ON'],
  [{ url: details, canGoBack: true, isLoading: true }, 'GO_BACK'],
  [{ url: details, isLoading: true }, 'STAY'],
  [{ url: details }, 'GO_HOME'],
  [{ url: '/txn/details_v2?mode=INTENT' }, 'PASS_ON'],
  [{ url: '/txn/request/details?mode=INTENT' }, 'GO_HOME'],
  [{ url: '/a', screenType: 'BottomSheet' }, 'GO_BACK'],
  [{ url: '/a' }, 'PASS_ON'],
])('the back key on %j: %s', ({ url, screenType, backDisabled, ...state }, press) => {
  const params = { url, screenType, requestParams: { backDisabled } };
  expect(
    decideBackPress({ params, hasBackAction: false, isLoading: false, canGoBack: false, ...state }),
  ).toBe(press);
});
