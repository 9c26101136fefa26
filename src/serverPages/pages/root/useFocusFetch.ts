import { useIsFocused, useNavigation, type NavigationProp } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { getRefreshType } from '@/navigation/getRefreshType';
import { ScreenType } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { currentState, dispatch } from '@/platform/storeRef';
import { setPageTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import { withoutToast, type PageFetchOptions } from '../fetch/PageAddress';
import type { PageFetch } from '../fetch/usePageFetch';

/** Fetches the page whenever its screen comes to the front, and again when its parameters ask. */
export function useFocusFetch(params: PageRouteParams, pageFetch: PageFetch): void {
  const { fetch, loading } = pageFetch;
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();
  const setting = useRef<FetchSetting>(undefined);
  const lastRefresh = useRef<string>(undefined);

  const follow = useEffectEvent((now: FetchSetting) => {
    const before = setting.current;
    setting.current = now;
    const isHardRefreshRunning = loading && lastRefresh.current === 'HARD_REFRESH';
    const isPinPageUp = currentState()?.CLStore.isCLScreenActive;
    if (isFetchDue(before, now, isHardRefreshRunning, isPinPageUp)) {
      const options = fetchOptions(params, {
        isBackInFront: !before,
        heldBackoffFactor:
          currentState()?.UiContext.pageErrorOrTimeoutState?.exponentialBackoffFactor,
      });
      lastRefresh.current = options.refreshType;
      // If only the connection has changed, the user may be in the middle of something.
      fetch(params.url, { ...options, staysInUse: before?.params === now.params });
    }
    if (isRefreshUsedOnce(params)) {
      navigation.setParams({ refreshPage: undefined });
    }
  });

  const leave = useEffectEvent(() => {
    const url = addressAfterLeaving(params);
    if (setting.current && url !== params.url) {
      navigation.setParams({ url });
    }
    setting.current = undefined;
  });

  useEffect(() => {
    if (params.screenType === ScreenType.WebView) {
      return;
    }
    if (isInFront) {
      follow({ params, isOnline });
    } else {
      leave();
    }
  }, [isInFront, params, isOnline]);

  useFailedPage(params, pageFetch);
}

/** Keeps the page in front whose fetch failed, for the "Retry" of its error screen. */
function useFailedPage(params: PageRouteParams, { loading, error }: PageFetch): void {
  const isInFront = useIsFocused();
  // Without a connection the page comes by itself once there is one.
  const hasFailed = !loading && error !== null && error !== 'NO_INTERNET';

  const keep = useEffectEvent(() => {
    const { url, requestContext, requestParams, refreshPage, screenType } = params;
    const held = currentState()?.UiContext.pageErrorOrTimeoutState;
    // The time-out of a page that fails again and again has grown by then.
    const exponentialBackoffFactor = held?.url === url ? (held.exponentialBackoffFactor ?? 0) : 0;
    const page = { url, requestContext, requestParams, refreshPage, screenType };
    dispatch(setPageTimeoutOrErrorState({ ...page, exponentialBackoffFactor }));
  });

  useEffect(() => {
    if (isInFront && hasFailed) {
      keep();
    }
  }, [isInFront, hasFailed]);
}

/** What a screen's page depends on while the screen is in front. */
export interface FetchSetting {
  params: PageRouteParams;
  isOnline: boolean;
}

/** Parameters that a screen takes back by itself once they have had their effect, and how. */
const usedOnce: Partial<PageRouteParams> = {
  refreshPage: undefined,
  intentCloseData: undefined,
  closeCamera: false,
  showScanner: false,
};

/**
 * Whether the page is to be fetched. There is no setting before when the screen has just come to
 * the front; after that, others change its parameters to have the page fetched again.
 */
export function isFetchDue(
  before: FetchSetting | undefined,
  now: FetchSetting,
  isHardRefreshRunning: boolean,
  isPinPageUp = false,
): boolean {
  if (isPinPageUp && before?.params === now.params) {
    // Fetched anew, the page may be gone for a moment, and with it the view that waits for the PIN.
    return false;
  }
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
    : Object.hasOwn(usedOnce, name) && valueOf(now, name) === valueOf(usedOnce, name);
}

const valueOf = (params: Partial<PageRouteParams>, name: string) =>
  (params as unknown as Record<string, unknown>)[name];
