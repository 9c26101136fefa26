import { ShimmerContext } from '@/designsystem/shimmer/ShimmerContext';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { pathOf } from '@/navigation/pathOf';
import { ROUTES_WITH_SHIMMER } from '@/navigation/ROUTES_WITH_SHIMMER';
import { ScreenType } from '@/navigation/ScreenType';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/useTxnLedgerRemoteConfig';
import { usePageFetch } from '../fetch/usePageFetch';
import { chooseLayout } from './chooseLayout';
import { fetchOptions } from './focusFetch';
import { PageLayout } from './PageLayout';
import { useFocusFetch } from './useFocusFetch';
import { useInAppCampaign } from './useInAppCampaign';
import { useIntentClose } from './useIntentClose';
import { usePageBackKey } from './usePageBackKey';
import { usePageEvents } from './usePageEvents';
import { usePageHeader } from './usePageHeader';
import { usePageLoader } from './usePageLoader';
import { usePageNudges } from './usePageNudges';
import { usePlaceholderPage } from './usePlaceholderPage';
import { usePulledRefresh } from './usePulledRefresh';

/** The screen that shows a server page: whichever its parameters name. */
export function RootPage({ route: { params } }: { route: { params: PageRouteParams } }) {
  const pageFetch = usePageFetch(openingPage(params));
  const isOnline = useInternetConnectionStatus();
  const { enableSearchFilter } = useTxnLedgerRemoteConfig();

  const { url, screenType } = params;
  const { loading, error, isCached, updatedAt, pageKey } = pageFetch;
  const { isRefreshing, refresh } = usePulledRefresh(params, pageFetch);
  const path = pathOf(url);
  const hasPlaceholder = ROUTES_WITH_SHIMMER.includes(path);
  const placeholder = usePlaceholderPage(path, hasPlaceholder);
  const page = loading ? placeholder : pageFetch.page;
  const isLoading = loading && !hasPlaceholder && screenType !== ScreenType.WebView;
  const isTab = [...getBottomTabInitialUrls().values()].includes(url);
  const layout = chooseLayout({
    path,
    screenType,
    page,
    errorType: error ?? undefined,
    isLoading,
    isOnline,
    hasLedgerFilter: enableSearchFilter,
  });

  useFocusFetch(params, pageFetch);
  usePageLoader({ isSheet: layout.kind === 'SHEET', isLoading, isTab });
  usePageHeader(params, { page, pageKey }, layout.kind === 'ERROR');
  usePageBackKey(params, page?.pageData?.hardwareBackAction, loading);
  usePageNudges(page?.pageData?.pageNudges, isCached);
  useIntentClose(params);
  useInAppCampaign(url);
  usePageEvents(url, page, pageFetch);

  return (
    <ShimmerContext value={{ showShimmer: hasPlaceholder && loading }}>
      <PageLayout
        layout={layout}
        params={params}
        page={page}
        pageKey={pageKey}
        isLoading={loading || isRefreshing}
        isTab={isTab}
        updatedAt={updatedAt}
        onRefresh={refresh}
      />
    </ShimmerContext>
  );
}

/** A copy at hand is there in the first drawing. */
function openingPage(params: PageRouteParams) {
  return params.screenType === ScreenType.WebView
    ? undefined
    : { url: params.url, ...fetchOptions(params, { isBackInFront: true }) };
}
