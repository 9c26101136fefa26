import type { Attributes } from '@/native/contracts/outsideServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { fetchTxnConfigTimeAndTxnList } from '../ledgerState';
import type { HistoryRow } from './HistoryRow';
import type { LedgerView } from './ledgerRules';
import type { ReasonToRead } from './storedPayments';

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
    const isRequest = eventName === 'RN_FRESH_API_CALL_TXN';
    reportList(
      eventName,
      { errorMessage: errorText(error), ...ledger, ...params },
      isRequest ? 'TXN_LEDGER_DEBUGGING' : 'DB_FETCH_FAILED',
    );
  });
}

/** Reports the rows that were read from the table. The view is that of the list before the read. */
export function reportRead(
  read: readonly HistoryRow[],
  why: ReasonToRead,
  { rows, isEmpty, hasMoreAtServer }: LedgerView,
  source?: string,
): void {
  const currentTxnLength = rows.length;
  if (why === 'FIRST_PAGE') {
    reportList('TXN_INITAL_FETCH', { uniqueTxnLength: read.length, currentTxnLength, source });
  } else if (why === 'NEXT_PAGE') {
    reportList('LOAD_TXN_TRIGGERED', {
      uniqueTxns: read.length,
      dbTxnResults: read.length,
      currentLocalTxnLength: currentTxnLength,
      hasMoreState: hasMoreAtServer,
      firstTxnEpochtime: read[0]?.epochTimestamp,
      lastTxnEpochtime: read.at(-1)?.epochTimestamp,
      source,
    });
  } else if (isEmpty) {
    reportList('TXN_SUBSCRIPTION_EVENT', { subscriptionEventType: 'EMPTY_SUBSCRIPTION' });
  } else if (currentTxnLength === 0) {
    reportList('RN_INITAL_DB_READ_EVENT', { updatedLength: read.length, currentTxnLength });
  } else {
    const known = new Set(rows.map(({ id }) => id));
    const uniqueTxnLength = read.filter(({ id }) => !known.has(id)).length;
    reportList('TXN_SUBSCRIPTION_EVENT', { uniqueTxnLength, currentTxnLength });
  }
}
