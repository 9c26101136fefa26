import { getRefreshType } from '@/navigation/getRefreshType';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import type { PageFetchOptions } from '../fetch/PageFetchOptions';
import { removeQueryParams } from '../removeQueryParams';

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

const withoutToast = (url: string) => removeQueryParams(url, ['showToast', 'toastType']);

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
