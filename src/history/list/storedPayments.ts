import type { SQL } from 'drizzle-orm';
import type { HistoryRow } from './HistoryRow';

/** A growing part of the stored payments, from the newest one down. */
export interface StoredPayments {
  /** The same object until something changes. */
  getView: () => StoredPaymentsView;
  subscribe: (listener: () => void) => () => void;
  /** Reads the next ones behind the last row, unless that is under way. */
  readOn: () => void;
  /** Keeps all rows true to the table until the returned function is called. */
  follow: () => () => void;
  /** An open payment has changed. */
  put: (row: HistoryRow) => void;
}

export interface StoredPaymentsView {
  /** Newest first, each payment once. */
  rows: readonly HistoryRow[];
  /** The table may hold others below them: also true until it has been read. */
  hasMoreStored: boolean;
}

interface Options {
  /** Which payments; all without it. */
  condition?: SQL;
  pageSize: number;
  onFailure: (error: unknown) => void;
}

export function createStoredPayments(_options: Options): StoredPayments {
  const view: StoredPaymentsView = { rows: [], hasMoreStored: true };
  return {
    getView: () => view,
    subscribe: () => () => undefined,
    readOn: () => undefined,
    follow: () => () => undefined,
    put: () => undefined,
  };
}
