import { decideBackPress, type BackPress } from './usePageBackKey';

const details = '/txn/details_v3?id=1';

interface Case extends Partial<Omit<Parameters<typeof decideBackPress>[0], 'params'>> {
  url: string;
  screenType?: string;
  backDisabled?: unknown;
}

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
])('on %j, the back key leads to %s', ({ url, screenType, backDisabled, ...state }, press) => {
  const params = { url, screenType, requestParams: { backDisabled } };
  expect(
    decideBackPress({ params, hasBackAction: false, isLoading: false, canGoBack: false, ...state }),
  ).toBe(press);
});
