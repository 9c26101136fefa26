/*
 * Reports two troubles of page fetching, a failed database read and a page with empty slots. Both
 * share one sender, which fixes the event type and the receivers, so the callers choose just the
 * name and the parameters.
 */
import type { Attributes } from '@/native/contracts/analyticsServices';
import type { Session } from '@/network/wire/Session';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';

export function reportFailedRead(pageUri: string): void {
  reportPageFetch(EVENT_TYPE.DB_FETCH_FAILED, { msg: `DB Fetch failed for ${pageUri}` });
}

/**
 * Without a session both flags are undefined, which differs from a reported false.
 */
export function reportEmptyPage(pageUri: string, session: Session | undefined): void {
  reportPageFetch(EVENT_TYPE.PAGE_DATA_EMPTY_SLOTS, {
    pageUrl: pageUri,
    isUpiSessionActive: session?.isUPISessionActive,
    isLoggedIn: session?.isLoggedIn,
  });
}

function reportPageFetch(eventName: string, params: Attributes): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.PAGE_FETCH, eventName, params },
    ['Vurorov', 'Relic'],
  );
}
