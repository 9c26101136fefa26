import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { pathOf, receiptPaths } from '@/navigation/routeDescriptor';
import type { PageResponse } from '@/network/wire/page';
import type { Tracking } from '@/network/wire/tracking';
import { NavigationManager, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';
import { newId, now } from '@/platform/chance';
import { useRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { RemoteConfigKey } from '@/platform/remoteConfig/settings';
import { currentState } from '@/platform/storeRef';
import { UserIntent } from '../fetch/HomeIntentSlice';
import type { PageFetch } from '../fetch/usePageFetch';

/** Reports which page the user sees and how long it took to load. `page` is the one on screen. */
export function usePageEvents(
  url: string,
  page: PageResponse | undefined,
  pageFetch: PageFetch,
): void {
  const [openedAt] = useState(now);
  usePageLoadEvent(url, page, openedAt);
  usePageRenderEvent(pageFetch, page, openedAt);
  useTransactionTiming(url, pageFetch.loading, pageFetch.error !== null);
}

/** Reports the page each time its screen gets the focus, and each time a new answer replaces it. */
function usePageLoadEvent(url: string, page: PageResponse | undefined, openedAt: number): void {
  const isInFront = useIsFocused();

  useEffect(() => {
    const tracking = getPageTrackingData(page, url);
    if (!isInFront || Object.keys(tracking).length === 0) {
      return;
    }
    const baseImpressionId = page?.pageMeta?.baseImpressionId;
    reportPageLoad(tracking, { url, openedAt, baseImpressionId });
  }, [isInFront, url, page, openedAt]);
}

/**
 * Reports that the user has come to a page. All later events then contain the name of this page.
 */
export function reportPageLoad(
  tracking: Tracking,
  page: { url: string; openedAt: number; baseImpressionId?: string },
): void {
  const time = now();
  const pn = tracking.pn ?? page.url;
  NavigationManager.setNavigationContext({
    pn,
    pgid: tracking.pgid ?? '',
    baseImpressionId: page.baseImpressionId ?? newId(),
  });
  reportEvent('Page_Load', `${pn}_pg_ld`, ['ALL'], {
    ...tracking,
    delay: ((time - page.openedAt) / 1000).toFixed(2),
    t: time,
  });
}

/** Reports how long the screen took to show its first page. */
function usePageRenderEvent(
  { loading, isCached, pageFetchTimeRef, pageFetchCompleteTimeRef }: PageFetch,
  page: PageResponse | undefined,
  openedAt: number,
): void {
  const isInFront = useIsFocused();
  const config = useRemoteConfig();
  const isReported = useRef(false);

  const report = useEffectEvent(() => {
    const tracking = getPageTrackingData(page);
    if (isReported.current || Object.keys(tracking).length === 0) {
      return;
    }
    isReported.current = true;
    const fetchedAt = pageFetchTimeRef.current;
    const { cacheMetric, refetchMetric } = pageFetchCompleteTimeRef.current;
    reportEvent('PAGE_FETCH', EVENT_TYPE.PAGE_RENDER, ['Relic'], {
      page: tracking.pn,
      pageFetchDelay: fetchedAt === undefined ? null : fetchedAt - openedAt,
      renderDelay: now() - openedAt,
      ...cacheMetric,
      ...refetchMetric,
      ...(config && {
        pre_cache_enabled: config[RemoteConfigKey.PRE_CACHE_ENABLED]?.asBoolean(),
      }),
    });
  });

  useEffect(() => {
    if (isInFront && !loading) {
      report();
    }
  }, [isInFront, loading, page, isCached]);
}

/** Ends the timing of a payment when the page with its result is shown or has failed to load. */
function useTransactionTiming(url: string, isLoading: boolean, hasFailed: boolean): void {
  useEffect(() => {
    const checkpoint = isLoading ? undefined : transactionCheckpoint(url, hasFailed);
    if (checkpoint) {
      const tracker = TimeTracker.getInstance();
      tracker.addCheckpoint(TrackerEventNames.TRANSACTION, checkpoint);
      tracker.addParams(TrackerEventNames.TRANSACTION, { detailsPageType: pathOf(url) });
      tracker.sendEvent(TrackerEventNames.TRANSACTION);
    }
  }, [url, isLoading, hasFailed]);
}

/**
 * The last checkpoint in the timing of a payment. `undefined` if no payment has led to this page.
 */
function transactionCheckpoint(url: string, hasFailed: boolean): string | undefined {
  if (!receiptPaths.includes(pathOf(url))) {
    return undefined;
  }
  if (hasFailed) {
    return 'txn_detail-pg_ld_error';
  }
  const query = new URLSearchParams(url.split('?')[1]);
  const followsPayment =
    query.get('sourceContext') === 'TRANSACTION' || query.get('paymentSource') === 'BILLS';
  return followsPayment ? 'txn_detail-pg_ld' : undefined;
}

/** The attributes for the events of a page. If they are empty, the page must not be reported. */
export function getPageTrackingData(
  page: PageResponse | undefined,
  address?: string,
): Record<string, string> {
  const context = page?.pageData?.trackingContext;
  if (!context) {
    return {};
  }
  const { tracking, ...own } = context;
  const attributes = { ...own, ...tracking } as Record<string, string>;
  if (address === '/homepage') {
    const opensCamera = currentState()?.homeIntent.homeQRIntent === UserIntent.UPI;
    attributes.default_camera_ON = String(opensCamera);
  }
  return attributes;
}
