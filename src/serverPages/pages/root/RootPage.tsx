import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ShimmerContext } from '@/designsystem/loader/Shimmer';
import { nativeModule } from '@/native/nativeModule';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { pathOf } from '@/navigation/routeDescriptor';
import { ScreenType } from '@/navigation/Routes';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { unawaited } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { listOf } from '@/platform/json';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { fetchInappConfig } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { PageWorkScope } from '../fetch/pageWork';
import { usePageFetch, type PageFetch } from '../fetch/usePageFetch';
import { useArrivalNudges } from '../nudges/useArrivalNudges';
import { PageCopyContext } from '../pageCopy';
import { chooseLayout, loadScreenLayout } from '../pageLayouts';
import { dismissUnusedLoader, showPageLoader } from '../pageLoader';
import { fetchMockDataFromURL } from '../placeholders/placeholderPages';
import { usePageHeader } from './pageHeader';
import { PageLayout } from './PageLayout';
import { fetchOptions, useFocusFetch } from './useFocusFetch';
import { useIntentClose } from './useIntentClose';
import { usePageBackKey } from './usePageBackKey';
import { usePageEvents } from './usePageEvents';

/** The screen for pages from the server. Its parameters say which page it shows. */
export function RootPage({ route: { params } }: { route: { params: PageRouteParams } }) {
  const pageFetch = usePageFetch(openingPage(params));
  const isOnline = useInternetConnectionStatus();
  const { enableSearchFilter } = useTxnLedgerRemoteConfig();

  const { url, screenType } = params;
  const { loading, error, isCached, updatedAt, askedAt, pageKey, coveredPage, beginWork } =
    pageFetch;
  const { isRefreshing, refresh } = usePulledRefresh(params, pageFetch);
  const path = pathOf(url);
  const hasPlaceholder = ROUTES_WITH_SHIMMER.includes(path) && !coveredPage;
  const placeholder = usePlaceholderPage(path, hasPlaceholder);
  const page = loading ? placeholder : pageFetch.page;
  const isLoading = loading && !hasPlaceholder && screenType !== ScreenType.WebView;
  const isTab = [...getBottomTabInitialUrls().values()].includes(url);
  // Both layouts are chosen before the next hook. Otherwise, the React Compiler couldn't keep them,
  // and the whole page would be drawn again with each rendering of the screen.
  const layoutState = { path, screenType, isOnline, hasLedgerFilter: enableSearchFilter };
  const layout = chooseLayout({ ...layoutState, page, errorType: error ?? undefined, isLoading });
  const covered = coveredPage && {
    page: coveredPage,
    layout: chooseLayout({ ...layoutState, page: coveredPage, isLoading: false }),
  };

  useEffect(() => loadScreenLayout(screenType), [screenType]);
  useFocusFetch(params, pageFetch);
  usePageLoader(isLoading, { isSheet: layout.kind === 'SHEET', isTab });
  usePageHeader(params, { page: page ?? coveredPage, pageKey, beginWork }, layout.kind === 'ERROR');
  usePageBackKey(params, page?.pageData?.hardwareBackAction, loading);
  useArrivalNudges({ nudges: page?.pageData?.pageNudges, isCached, pageKey });
  useIntentClose(params);
  useInAppCampaign(url);
  usePageEvents(url, page, pageFetch);

  return (
    <ShimmerContext value={{ showShimmer: hasPlaceholder && loading }}>
      <PageCopyContext value={isCached}>
        <PageWorkScope begin={beginWork}>
          <PageLayout
            layout={layout}
            params={params}
            page={page}
            covered={covered}
            pageKey={pageKey}
            isLoading={(loading && !coveredPage) || isRefreshing}
            isTab={isTab}
            updatedAt={updatedAt}
            askedAt={askedAt}
            onRefresh={refresh}
          />
        </PageWorkScope>
      </PageCopyContext>
    </ShimmerContext>
  );
}

/**
 * The page that the screen opens with. If memory has a copy of it, the first frame shows the copy.
 */
function openingPage(params: PageRouteParams) {
  return params.screenType === ScreenType.WebView
    ? undefined
    : { url: params.url, ...fetchOptions(params, { isBackInFront: true }) };
}

/**
 * Fetches the page again when the user pulls it down. `isRefreshing` is true until that has ended.
 */
function usePulledRefresh(
  { url, requestContext, requestParams }: PageRouteParams,
  { fetch, isFetching }: PageFetch,
): { isRefreshing: boolean; refresh: () => void } {
  const [isPulled, setPulled] = useState(false);
  if (isPulled && !isFetching) {
    setPulled(false);
  }
  return {
    isRefreshing: isPulled && isFetching,
    refresh: () => {
      fetch(url, {
        requestContext,
        requestParams,
        refreshType: 'SOFT_REFRESH',
        reFetched: false,
        staysInUse: true,
      });
      setPulled(true);
    },
  };
}

/** Loads the built-in page that is shown while the page with this path loads. */
function usePlaceholderPage(path: string, hasPlaceholder: boolean) {
  const [placeholder, setPlaceholder] = useState<{ path: string; page?: PageResponse }>();

  useEffect(() => {
    if (!hasPlaceholder) {
      return undefined;
    }
    let isWanted = true;
    fetchMockDataFromURL(path, ({ RESPONSE: page }) => {
      if (isWanted) {
        setPlaceholder({ path, page });
      }
    });
    return () => {
      isWanted = false;
    };
  }, [path, hasPlaceholder]);

  return hasPlaceholder && placeholder?.path === path ? placeholder.page : undefined;
}

/**
 * Covers the screen with the app's loader while its page loads. On a bottom tab, the loader leaves
 * the tab bar free. A sheet draws its own loader.
 */
function usePageLoader(isLoading: boolean, { isSheet = false, isTab = false }): void {
  const isInFront = useIsFocused();

  useEffect(() => {
    if (!isInFront || isSheet) {
      return undefined;
    }
    if (!isLoading) {
      dismissUnusedLoader();
      return undefined;
    }
    const endWait = showPageLoader({ displayBottomTab: isTab });
    return () => {
      endWait();
      // The next screen may not load a page, and would then never hide the loader.
      dismissUnusedLoader();
    };
  }, [isInFront, isSheet, isLoading, isTab]);
}

/** Lets the engagement service show campaign messages, on the pages where this is allowed. */
function useInAppCampaign(url: string): void {
  const isInFront = useIsFocused();
  const isOpenToCampaigns = useSetting(() => listOf(fetchInappConfig().pageUrls).includes(url));

  useEffect(() => {
    if (isInFront && isOpenToCampaigns) {
      unawaited(() => nativeModule('MoEngageSdk').showInApp());
    }
  }, [isInFront, isOpenToCampaigns, url]);
}

/** Page paths that show a placeholder page while they load. */
export const ROUTES_WITH_SHIMMER: readonly string[] = ['/txn/amt', '/txn/amt/v2'];
