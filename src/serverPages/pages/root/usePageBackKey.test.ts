/*
 * Checks which effect `decideBackPress` chooses from a page's address, parameters and state. The
 * first rule that applies wins: the page's own action, then `backDisabled`, then transactions,
 * then sheets.
 */
import { decideBackPress, type BackPress } from './usePageBackKey';

const details = '/txn/details_v3?id=1';

interface Case extends Partial<Omit<Parameters<typeof decideBackPress>[0], 'params'>> {
  url: string;
  screenType?: string;
  /**
   * Typed as `unknown` so that a case can pass the text 'true', which the strict comparison must
   * not accept.
   */
  backDisabled?: unknown;
}

test.each<[string, Case, BackPress]>([
  ['runs the action of the page', { url: details, hasBackAction: true }, 'RUN_ACTION'],
  ['does nothing on a page that disables it', { url: details, backDisabled: true }, 'STAY'],
  ['is only disabled by `true`', { url: '/a', backDisabled: 'true' }, 'PASS_ON'],
  [
    'closes a receipt, even while it loads',
    { url: details, canGoBack: true, isLoading: true },
    'GO_BACK',
  ],
  ['does nothing while the only open receipt loads', { url: details, isLoading: true }, 'STAY'],
  ['leads home from the only open receipt', { url: details }, 'GO_HOME'],
  [
    'leaves a receipt for another app to the next listener',
    { url: '/txn/details_v2?mode=INTENT' },
    'PASS_ON',
  ],
  ['leads home from a request for money', { url: '/txn/request/details?mode=INTENT' }, 'GO_HOME'],
  ['closes a sheet', { url: '/a', screenType: 'BottomSheet' }, 'GO_BACK'],
  ['leaves other pages to the next listener', { url: '/a' }, 'PASS_ON'],
])('the back key %s', (_, { url, screenType, backDisabled, ...state }, press) => {
  const params = { url, screenType, requestParams: { backDisabled } };
  // The defaults stand before `...state`, so a case names only the flags that it turns on.
  expect(
    decideBackPress({ params, hasBackAction: false, isLoading: false, canGoBack: false, ...state }),
  ).toBe(press);
});
