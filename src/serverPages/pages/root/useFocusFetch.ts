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

/**
 * Fetches the page whenever its screen gets the focus. While the screen is focused, changed
 * parameters or a changed connection can also start a fetch.
 */
export function useFocusFetch(params: PageRouteParams, pageFetch: PageFetch): void {
  const { fetch, loading } = pageFetch;
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();
  const setting = useRef<FetchSetting>(undefined);
  const lastRefresh = useRef<string>(undefined);

  const fetchIfDue = useEffectEvent((now: FetchSetting) => {
    const before = setting.current;
    setting.current = now;
    const isHardRefreshRunning = loading && lastRefresh.current === 'HARD_REFRESH';
    const isPinPageUp = currentState()?.CLStore.isCLScreenActive;
    if (isFetchDue(before, now, isHardRefreshRunning, isPinPageUp)) {
      const options = fetchOptions(params, {
        isBackInFront: !before,
        heldBackoffFactor: heldBackoffFactor(params.url),
      });
      lastRefresh.current = options.refreshType;
      // If only the connection has changed, the user may be using the page, so it must not be
      // covered.
      fetch(params.url, { ...options, staysInUse: before?.params === now.params });
    }
    if (isOneTimeRefresh(params)) {
      navigation.setParams({ refreshPage: undefined });
    }
  });

  const handleBlur = useEffectEvent(() => {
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
      fetchIfDue({ params, isOnline });
    } else {
      handleBlur();
    }
  }, [isInFront, params, isOnline]);

  useFailedPage(params, pageFetch);
}

/** Remembers the page whose fetch has failed, for the "Retry" button of the error screen. */
function useFailedPage(params: PageRouteParams, { loading, error }: PageFetch): void {
  const isInFront = useIsFocused();
  // Without a connection, no "Retry" is needed: the page is fetched when the connection is back.
  const hasFailed = !loading && error !== null && error !== 'NO_INTERNET';

  const keep = useEffectEvent(() => {
    const { url, requestContext, requestParams, refreshPage, screenType } = params;
    const page = { url, requestContext, requestParams, refreshPage, screenType };
    const exponentialBackoffFactor = heldBackoffFactor(url);
    dispatch(setPageTimeoutOrErrorState({ ...page, exponentialBackoffFactor }));
  });

  useEffect(() => {
    if (isInFront && hasFailed) {
      keep();
    }
  }, [isInFront, hasFailed]);
}

/**
 * How much longer than usual the page may take. This grows each time that the same page exceeds its
 * time-out. Another page starts with the shortest one.
 */
function heldBackoffFactor(url: string): number {
  const held = currentState()?.UiContext.pageErrorOrTimeoutState;
  return held?.url === url ? (held.exponentialBackoffFactor ?? 0) : 0;
}

/** The values whose change may start a fetch while the screen is focused. */
export interface FetchSetting {
  params: PageRouteParams;
  isOnline: boolean;
}

/**
 * The parameters that a screen clears after they have taken effect, with their values after that.
 * Such a change must not start another fetch.
 */
const oneTimeParams: Partial<PageRouteParams> = {
  refreshPage: undefined,
  intentCloseData: undefined,
  closeCamera: false,
  showScanner: false,
};

/**
 * Whether the page has to be fetched now. `before` is `undefined` if the screen has just got the
 * focus. After that, other code can change the screen's parameters to have the page fetched again.
 */
export function isFetchDue(
  before: FetchSetting | undefined,
  now: FetchSetting,
  isHardRefreshRunning: boolean,
  isPinPageUp = false,
): boolean {
  if (isPinPageUp && before?.params === now.params) {
    // A fetch may remove the page for a moment, and with it the view that waits for the PIN.
    return false;
  }
  if (!before || before.isOnline !== now.isOnline) {
    return true;
  }
  const changed = changedParams(before.params, now.params);
  if (changed.length > 0 && changed.every((name) => isUsedUp(name, before.params, now.params))) {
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
    // On a tab, the fetch after each focus counts as the first one. On other pages, `usePageFetch`
    // finds out whether the page is being fetched again.
    reFetched: params.isBottomBar && isBackInFront ? false : undefined,
    exponentialBackoffFactor: params.clientRefetchPage ? heldBackoffFactor : 0,
    noTimeout: params.noTimeout,
  };
}

/**
 * Whether the refresh is meant for one fetch only. A soft refresh also applies to later fetches.
 */
export function isOneTimeRefresh({ refreshPage }: PageRouteParams): boolean {
  return refreshPage !== undefined && getRefreshType(refreshPage) !== 'SOFT_REFRESH';
}

/**
 * The address for a screen that has lost the focus. A tab drops its toast, which would otherwise
 * appear again on the next visit.
 */
export function addressAfterLeaving({ url, isBottomBar }: PageRouteParams): string {
  return isBottomBar ? withoutToast(url) : url;
}

function changedParams(before: PageRouteParams, now: PageRouteParams): string[] {
  const names = new Set([...Object.keys(before), ...Object.keys(now)]);
  return [...names].filter((name) => valueOf(before, name) !== valueOf(now, name));
}

function isUsedUp(name: string, before: PageRouteParams, now: PageRouteParams): boolean {
  return name === 'url'
    ? now.url === withoutToast(before.url)
    : Object.hasOwn(oneTimeParams, name) && valueOf(now, name) === valueOf(oneTimeParams, name);
}

const valueOf = (params: Partial<PageRouteParams>, name: string) =>
  (params as unknown as Record<string, unknown>)[name];
