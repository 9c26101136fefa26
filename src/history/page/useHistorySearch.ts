import type { HistoryRow } from '../list/HistoryRow';

export interface HistorySearch {
  text: string;
  setText: (text: string) => void;
  /** The labels of the chosen filters, as the pills show them. */
  pills: readonly string[];
  removePill: (label: string) => void;
  openFilters: () => void;
  /** Back to the whole history. */
  clear: () => void;
  /** What text and filters have found; none while there are neither, or before their first answer. */
  results?: HistoryResults;
}

export interface HistoryResults {
  rows: readonly HistoryRow[];
  /** The present text and filters match nothing. */
  isEmpty: boolean;
  readOn: () => void;
  /** An open payment has changed. */
  put: (row: HistoryRow) => void;
}

/** What the user looks for in the stored payments; in recharges alone with the source "BILLS". */
export function useHistorySearch(_source?: string, _dataId?: string): HistorySearch {
  return {
    text: '',
    setText: () => undefined,
    pills: [],
    removePill: () => undefined,
    openFilters: () => undefined,
    clear: () => undefined,
  };
}
