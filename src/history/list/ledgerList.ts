import type { HistoryRow } from './HistoryRow';
import type { StoredPayments, StoredPaymentsView } from './storedPayments';

/** The user's payments as one list: what is stored, and behind that what the server has. */
export interface LedgerList extends Pick<StoredPayments, 'subscribe' | 'readOn' | 'put'> {
  getView: () => LedgerView;
  /**
   * Keeps the list up to date while its screen is in front, until the returned function is called.
   * Offline only the table is read.
   */
  follow: (isOnline: boolean) => () => void;
  /** What is the lowest in view, or nearly so: a row, the list's end, or nothing of it. */
  lookAt: (lowest: HistoryRow | 'END' | undefined) => void;
  /** Begins anew with the first page. */
  reload: () => void;
}

export interface LedgerView extends StoredPaymentsView {
  /** The server may have older ones: until it denies that, a loader stands at the end. */
  hasMoreAtServer: boolean;
  /** There is nothing to show, and that is to be said. */
  isEmpty: boolean;
}

/** Of recharges alone with the source "BILLS". */
export function createLedgerList(_source?: string): LedgerList {
  const view: LedgerView = { rows: [], hasMoreStored: true, hasMoreAtServer: true, isEmpty: false };
  return {
    getView: () => view,
    subscribe: () => () => undefined,
    readOn: () => undefined,
    put: () => undefined,
    follow: () => () => undefined,
    lookAt: () => undefined,
    reload: () => undefined,
  };
}
