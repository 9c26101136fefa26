/*
 * Sends the analytics events about loading the history. Requests and failures both end in
 * `reportList`, which looks up the event's name and files it under a type. A failure first reads
 * the ledger's state in the background, so its event follows later.
 */
import type { Attributes } from '@/native/contracts/outsideServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { fetchTxnConfigTimeAndTxnList } from '../ledgerState';

/** Reports an event about the loading of the history. */
export function reportList(
  eventName: keyof typeof EVENT_TYPE,
  params?: Attributes,
  eventType:
    | 'TXN_LEDGER_DEBUGGING'
    | 'APP_API_CALL_TXN'
    | 'DB_FETCH_FAILED' = 'TXN_LEDGER_DEBUGGING',
): void {
  reportEvent(eventType, EVENT_TYPE[eventName], ['Relic'], params);
}

/** Reports a request to the server. */
export function reportRequest(
  eventName: 'RN_FRESH_API_CALL_TXN' | 'RN_OLD_API_CALL_TXN' | 'RN_PENDING_API_CALL_TXN',
  params?: Attributes,
): void {
  reportList(eventName, params, 'APP_API_CALL_TXN');
}

/** Reports a failure, together with the current state of the ledger. */
export function reportListFailure(
  eventName: keyof typeof EVENT_TYPE,
  error: unknown,
  params?: Attributes,
): void {
  unawaited(async () => {
    const ledger = await fetchTxnConfigTimeAndTxnList();
    // Failed reads of the bookmarks use this name too, and they aren't failed reads of the table.
    const isRequest = eventName === 'RN_FRESH_API_CALL_TXN';
    // Spread last, `params` override the ledger's values and even `errorMessage`.
    reportList(
      eventName,
      { errorMessage: errorText(error), ...ledger, ...params },
      isRequest ? 'TXN_LEDGER_DEBUGGING' : 'DB_FETCH_FAILED',
    );
  });
}
