/*
 * Measures the time from opening the screen to its first page and reports it a single time. The
 * effect tries whenever the screen is in front and not loading; a ref, which outlasts renders
 * without causing any, stops later attempts. The fetch times come from refs that the page's fetch
 * fills in.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

import type { PageFetch } from '../fetch/usePageFetch';
import { getPageTrackingData } from '../getPageTrackingData';

import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { now } from '@/platform/chance/chance';
import { useRemoteConfig } from '@/platform/remoteConfig/useRemoteConfig';

import type { PageResponse } from '@/network/wire/PageResponse';

/** Reports once how long the screen took to show its first page. */
export function usePageRenderEvent(
  { loading, isCached, pageFetchTimeRef, pageFetchCompleteTimeRef }: PageFetch,
  page: PageResponse | undefined,
  openedAt: number,
): void {
  const isInFront = useIsFocused();
  const config = useRemoteConfig();
  const isReported = useRef(false);

  const report = useEffectEvent(() => {
    const tracking = getPageTrackingData(page);
    // An attempt without tracking data does not count as the report, so a page that comes later
    // can still be measured.
    if (isReported.current || Object.keys(tracking).length === 0) {
      return;
    }
    isReported.current = true;
    const fetchedAt = pageFetchTimeRef.current;
    // Spread after the two delays below, so a metric with the same name would replace them.
    const { cacheMetric, refetchMetric } = pageFetchCompleteTimeRef.current;
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.PAGE_FETCH,
        eventName: EVENT_TYPE.PAGE_RENDER,
        params: {
          page: tracking.pn,
          pageFetchDelay: fetchedAt === undefined ? null : fetchedAt - openedAt,
          renderDelay: now() - openedAt,
          ...cacheMetric,
          ...refetchMetric,
          ...(config && { pre_cache_enabled: config.pre_cache_enabled?.asBoolean() }),
        },
      },
      ['Relic'],
    );
  });

  // `page` and `isCached` are not read here but bring about another attempt when they change.
  useEffect(() => {
    if (isInFront && !loading) {
      report();
    }
  }, [isInFront, loading, page, isCached]);
}
