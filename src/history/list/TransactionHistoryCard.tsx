import type { HistoryRow } from './HistoryRow';

interface Props {
  row: HistoryRow;
  /** The payment was open and has changed: its record as it is now. */
  onChange: (row: HistoryRow) => void;
}

/** One payment in a list. Lists recycle their rows, so it keeps nothing of it. */
export function TransactionHistoryCard(_props: Props) {
  return null;
}
