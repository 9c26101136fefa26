import { ledgerPageUrl } from '@/history/transactionAddress';
import { getRefreshType } from '@/navigation/getRefreshType';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { withoutToast, type PageFetchOptions } from '../fetch/PageAddress';
import { hasScanner } from '../list/pageListLayout';
import type { PageLayoutName } from '../pageLayouts';

/** What a screen's page depends on while the screen is in front. */
export interface FetchSetting {
  params: PageRouteParams;
  isOnline: boolean;
}

/** Parameters that a screen drops by itself once they have had their effect. */
const usedOnce: readonly string[] = [
  'refreshPage',
  'intentCloseData',
] satisfies (keyof PageRouteParams)[];

/**
 * Whether the page is to be fetched. There is no setting before when the screen has just come to
 * the front; after that, others change its parameters to have the page fetched again.
 */
export function isFetchDue(
  before: FetchSetting | undefined,
  now: FetchSetting,
  isHardRefreshRunning: boolean,
): boolean {
  if (!before || before.isOnline !== now.isOnline) {
    return true;
  }
  const changed = changedParams(before.params, now.params);
  if (changed.length > 0 && changed.every((name) => isSpent(name, before.params, now.params))) {
    return false;
  }
  const asksOnlyToRefresh = changed.every((name) => name === 'refreshPage');
  return !(
    isHardRefreshRunning &&
    asksOnlyToRefresh &&
    getRefreshType(now.params.refreshPage) === 'HARD_REFRESH'
  );
}

export function fetchOptions(
  params: PageRouteParams,
  { isBackInFront, heldBackoffFactor = 0 }: { isBackInFront: boolean; heldBackoffFactor?: number },
): PageFetchOptions {
  return {
    requestContext: params.requestContext,
    requestParams: params.requestParams,
    refreshType: getRefreshType(params.refreshPage),
    // A tab starts anew each time; elsewhere a repeat is one.
    reFetched: params.isBottomBar && isBackInFront ? false : undefined,
    exponentialBackoffFactor: params.clientRefetchPage ? heldBackoffFactor : 0,
    noTimeout: params.noTimeout,
  };
}

/** Only a soft refresh holds for every later fetch too. */
export function isRefreshUsedOnce({ refreshPage }: PageRouteParams): boolean {
  return refreshPage !== undefined && getRefreshType(refreshPage) !== 'SOFT_REFRESH';
}

/** The address of a tab that was left: what it raised a toast for is over. */
export function addressAfterLeaving({ url, isBottomBar }: PageRouteParams): string {
  return isBottomBar ? withoutToast(url) : url;
}

function changedParams(before: PageRouteParams, now: PageRouteParams): string[] {
  const names = new Set([...Object.keys(before), ...Object.keys(now)]);
  return [...names].filter((name) => valueOf(before, name) !== valueOf(now, name));
}

function isSpent(name: string, before: PageRouteParams, now: PageRouteParams): boolean {
  return name === 'url'
    ? now.url === withoutToast(before.url)
    : usedOnce.includes(name) && valueOf(now, name) === undefined;
}

const valueOf = (params: PageRouteParams, name: string) =>
  (params as unknown as Record<string, unknown>)[name];

/** How a page is drawn: as a sheet, as an error, not at all, by a layout of its own, or plainly. */
export type LayoutChoice =
  | { kind: 'SHEET'; content: 'PAGE' | 'LOADER' | 'ERROR' | 'NOTHING'; errorType?: string }
  | { kind: 'ERROR'; errorType: string }
  | { kind: 'NOTHING' }
  | { kind: 'OWN'; name: PageLayoutName }
  | { kind: 'LIST' };

interface PageState {
  /** Path of the page. */
  path: string;
  screenType?: string;
  page?: PageResponse;
  errorType?: string;
  isLoading: boolean;
  isOnline: boolean;
  /** The ledger can be searched and filtered, which only its own layout offers. */
  hasLedgerFilter: boolean;
}

const ownLayouts: readonly (string | undefined)[] = [
  'WebView',
  'TabView',
  'Search',
  'TABS_SLOT',
  'Recharge',
  'BillsHistory',
  'AmountInput',
  'TxnDetailV3',
] satisfies PageLayoutName[];

const pageTypes: readonly (string | undefined)[] = [
  'SPLIT_BOTTOM_SHEET_VIEW',
  'ANIMATED_MULTI_WIDGET_PAGE',
] satisfies PageLayoutName[];

export function chooseLayout(state: PageState): LayoutChoice {
  const { path, screenType, page, errorType, isLoading, isOnline, hasLedgerFilter } = state;
  if (screenType === ScreenType.BottomSheet) {
    const content = page ? 'PAGE' : isLoading ? 'LOADER' : errorType ? 'ERROR' : 'NOTHING';
    return { kind: 'SHEET', content, errorType };
  }
  if (errorType) {
    return { kind: 'ERROR', errorType };
  }
  if (!page) {
    if (screenType !== ScreenType.WebView) {
      return { kind: 'NOTHING' };
    }
    return isOnline
      ? { kind: 'OWN', name: 'WebView' }
      : { kind: 'ERROR', errorType: 'NO_INTERNET' };
  }
  if (path === ledgerPageUrl && hasLedgerFilter) {
    return { kind: 'OWN', name: 'LEDGER' };
  }
  if (ownLayouts.includes(screenType)) {
    return { kind: 'OWN', name: screenType as PageLayoutName };
  }
  if (hasScanner(page)) {
    return { kind: 'OWN', name: 'CAMERA' };
  }
  const pageType = page.pageData?.layoutParams?.pageType;
  return pageTypes.includes(pageType)
    ? { kind: 'OWN', name: pageType as PageLayoutName }
    : { kind: 'LIST' };
}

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
