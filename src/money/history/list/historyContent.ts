import type { HistoryResults } from '../page/historySearch';
import type { HistoryRow } from './HistoryRow';
import type { LedgerView } from './ledgerList';
import { formatTxnList, type MonthHeader } from './monthHeadings';

export type HistoryItem = HistoryRow | MonthHeader;

/** The content of the history, from top to bottom. */
export interface HistoryContent {
  items: readonly HistoryItem[];
  /** The history shows this if there are no items. */
  placeholder?: 'SPINNER' | 'NO_PAYMENTS' | 'NO_RESULT';
  /** The end of the list, below the items. */
  foot?: 'LOADER' | 'FOOTER';
}

/**
 * Decides what the history shows. The results of a search have no headings for months, and no
 * footer from the server. Without a network, older payments can't come, so no loader waits for them.
 */
export function historyContent(
  view: LedgerView,
  isOnline: boolean,
  results?: HistoryResults,
): HistoryContent {
  if (results) {
    const { rows, isEmpty } = results;
    return isEmpty
      ? { items: [], placeholder: view.canFindMore ? 'SPINNER' : 'NO_RESULT' }
      : { items: rows, foot: view.canFindMore ? 'LOADER' : undefined };
  }
  if (view.rows.length === 0) {
    return { items: [], placeholder: view.isEmpty ? 'NO_PAYMENTS' : 'SPINNER' };
  }
  const hasMore = view.hasMoreStored || (view.hasMoreAtServer && isOnline);
  return { items: formatTxnList(view.rows), foot: hasMore ? 'LOADER' : 'FOOTER' };
}
