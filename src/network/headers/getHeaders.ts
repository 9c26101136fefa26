import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { errorText } from '@/platform/json/errorText';
import { headerText } from './headerText';
import { setCLRequestHeaders } from './setCLRequestHeaders';
import { setSessionHeaders } from './setSessionHeaders';
import { setUPILiteHeaders } from './setUPILiteHeaders';

/**
 * Adds the headers that every request carries; those it has already stay. A set that can't be built
 * is left out alone: without the access token the backend would sign the user out.
 */
export async function getHeaders(
  headers: Headers,
  { endpoint }: { endpoint: string },
): Promise<void> {
  const sets = await Promise.allSettled([
    setSessionHeaders(),
    setCLRequestHeaders(endpoint),
    setUPILiteHeaders(),
  ]);
  for (const set of sets) {
    if (set.status === 'fulfilled') {
      addMissing(headers, set.value);
    } else {
      reportFailure(set.reason);
    }
  }
}

function addMissing(headers: Headers, added: Record<string, string>): void {
  for (const [name, value] of Object.entries(added)) {
    if (!headers.get(name)) {
      headers.set(name, headerText(value));
    }
  }
}

function reportFailure(error: unknown): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.NETWORK_PERF,
      eventName: EVENT_TYPE.ERROR_PREPARING_HEADERS,
      params: { errorMsg: errorText(error) },
    },
    ['Relic'],
  );
}
