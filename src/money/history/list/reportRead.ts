import { reportList } from '../sync/ledgerEvents';
import type { HistoryRow } from './HistoryRow';
import type { LedgerView } from './ledgerRules';
import type { ReasonToRead } from './storedPayments';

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
