/*
 * Ties fetching to focus, connection and route parameters. One effect sends each change either to
 * `follow`, which compares it with the last setting seen and fetches if the rules say so, or to
 * `leave`, which forgets that setting. Both may write to the route's parameters, which runs the
 * effect again; the rules recognise such changes and do not fetch for them. A second effect stores
 * a failed page for its retry.
 */
import { useIsFocused, useNavigation, type NavigationProp } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { ScreenType } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { currentState, dispatch } from '@/platform/storeRef';
import { setPageTimeoutOrErrorState } from '@/platform/ui/UiContextSlice';
import type { PageFetch } from '../fetch/usePageFetch';
import {
  addressAfterLeaving,
  fetchOptions,
  isFetchDue,
  isRefreshUsedOnce,
  type FetchSetting,
} from './rootPageRules';

/** Fetches the page whenever its screen comes to the front, and again when its parameters ask. */
export function useFocusFetch(params: PageRouteParams, pageFetch: PageFetch): void {
  const { fetch, loading } = pageFetch;
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();
  // Undefined while the screen is not in front, which is how the next `follow` knows that it has
  // just come back.
  const setting = useRef<FetchSetting>(undefined);
  const lastRefresh = useRef<string>(undefined);

  // An effect event reads the latest `loading` without making it a dependency; otherwise the end
  // of each fetch would run the effect again and start another.
  const follow = useEffectEvent((now: FetchSetting) => {
    const before = setting.current;
    // Recorded even if no fetch follows, so that the next change is compared with this one.
    setting.current = now;
    const isHardRefreshRunning = loading && lastRefresh.current === 'HARD_REFRESH';
    if (isFetchDue(before, now, isHardRefreshRunning)) {
      const options = fetchOptions(params, {
        isBackInFront: !before,
        heldBackoffFactor:
          currentState()?.UiContext.pageErrorOrTimeoutState?.exponentialBackoffFactor,
      });
      lastRefresh.current = options.refreshType;
      fetch(params.url, options);
    }
    // Dropping the wish changes the parameters and brings `follow` back; it then finds only a
    // spent parameter and does not fetch twice.
    if (isRefreshUsedOnce(params)) {
      navigation.setParams({ refreshPage: undefined });
    }
  });

  const leave = useEffectEvent(() => {
    const url = addressAfterLeaving(params);
    // Without a setting the screen was not in front before, so there is nothing to tidy up.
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
    // For example, a held factor of 2 for '/a' stays 2 when '/a' fails again, and becomes 0 when
    // '/b' fails.
    const held = currentState()?.UiContext.pageErrorOrTimeoutState;
    // The time-out of a page that fails again and again has grown by then.
    const exponentialBackoffFactor = held?.url === url ? (held.exponentialBackoffFactor ?? 0) : 0;
    const page = { url, requestContext, requestParams, refreshPage, screenType };
    dispatch(setPageTimeoutOrErrorState({ ...page, exponentialBackoffFactor }));
  });

  // `hasFailed` is false during loading, so a retry that fails turns it true again and the page is
  // stored anew.
  useEffect(() => {
    if (isInFront && hasFailed) {
      keep();
    }
  }, [isInFront, hasFailed]);
}
