import { ScreenType } from '@/navigation/ScreenType';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';

/** What the back key does on a page. */
export type BackPress =
  /** Runs the action that the page brought for this. */
  | 'RUN_ACTION'
  | 'STAY'
  | 'GO_BACK'
  | 'GO_HOME'
  /** Leaves the press to whoever listened before the page did. */
  | 'PASS_ON';

interface PageOnScreen {
  params: PageRouteParams;
  hasBackAction: boolean;
  isLoading: boolean;
  canGoBack: boolean;
}

export function decideBackPress(page: PageOnScreen): BackPress {
  const { params, hasBackAction, isLoading, canGoBack } = page;
  if (hasBackAction) {
    return 'RUN_ACTION';
  }
  if (params.requestParams?.backDisabled === true) {
    return 'STAY';
  }
  if (showsTransaction(params.url)) {
    // Such a page may be all there is, as when a payment or a notification opened it.
    return canGoBack ? 'GO_BACK' : isLoading ? 'STAY' : 'GO_HOME';
  }
  return params.screenType === ScreenType.BottomSheet ? 'GO_BACK' : 'PASS_ON';
}

function showsTransaction(url: string): boolean {
  const names = (parts: string[]) => parts.some((part) => url.includes(part));
  return (
    (names(['/txn/details_v2', '/txn/details_v3']) && !url.includes('INTENT')) ||
    names(['/txn/request/details', '/kv_rewards/transaction/details'])
  );
}
