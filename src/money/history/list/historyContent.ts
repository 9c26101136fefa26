import type { HistoryResults } from '../page/historySearch';
import { formatTxnList, type MonthHeader } from '../transactionList';
import type { HistoryRow } from './HistoryRow';
import type { LedgerView } from './ledgerList';

export type HistoryItem = HistoryRow | MonthHeader;

/** What the history shows from top to bottom. */
export interface HistoryContent {
  items: readonly HistoryItem[];
  /** In place of items. */
  instead?: 'SPINNER' | 'NO_PAYMENTS' | 'NO_RESULT';
  /** Below them. */
  foot?: 'LOADER' | 'FOOTER';
}

/** What was found stands alone: without months, and without what the server adds to the history. */
export function historyContent(view: LedgerView, results?: HistoryResults): HistoryContent {
  if (results) {
    const { rows, isEmpty } = results;
    return isEmpty
      ? { items: [], instead: view.canFindMore ? 'SPINNER' : 'NO_RESULT' }
      : { items: rows, foot: view.canFindMore ? 'LOADER' : undefined };
  }
  if (view.rows.length === 0) {
    return { items: [], instead: view.isEmpty ? 'NO_PAYMENTS' : 'SPINNER' };
  }
  const hasMore = view.hasMoreStored || view.hasMoreAtServer;
  return { items: formatTxnList(view.rows), foot: hasMore ? 'LOADER' : 'FOOTER' };
}
