/*
 * Sends a page load event when a page with tracking data is in front. The effect depends on focus,
 * address and page, so a return to the screen or a new copy of the page reports again.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';

import { getPageTrackingData } from '../getPageTrackingData';

import { EventManager } from '@/platform/analytics/EventManager';
import { NavigationManager } from '@/platform/analytics/NavigationManager';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { newId, now } from '@/platform/chance/chance';

import type { PageResponse } from '@/network/wire/PageResponse';

/** Reports the page each time that the user gets to see it, and each new copy of it. */
export function usePageLoadEvent(
  url: string,
  page: PageResponse | undefined,
  openedAt: number,
): void {
  const isInFront = useIsFocused();

  useEffect(() => {
    const tracking = getPageTrackingData(page, url);
    if (!isInFront || Object.keys(tracking).length === 0) {
      return;
    }
    const time = now();
    // A page without a `pn` of its own goes by its address, in both the context and the event's
    // name.
    const pn = tracking.pn ?? url;
    // Set before the event is triggered, so that the context already describes this page by then.
    NavigationManager.setNavigationContext({
      pn,
      pgid: tracking.pgid ?? '',
      baseImpressionId: page?.pageMeta?.baseImpressionId ?? newId(),
    });
    // The delay is text in seconds: 1500 milliseconds since opening become '1.50'.
    EventManager.triggerGenericClientEvent(
      {
        eventType: EVENT_TYPE.PAGE_LOAD,
        eventName: `${pn}_pg_ld`,
        params: { ...tracking, delay: ((time - openedAt) / 1000).toFixed(2), t: time },
      },
      ['ALL'],
    );
  }, [isInFront, url, page, openedAt]);
}
