import { PaymentSource } from '@/db/columns';
import { listOf } from '@/platform/json';
import type { LedgerAnswer } from './askForPayments';
import type { HistoryRow } from './HistoryRow';
import type { StoredPaymentsView } from './storedPayments';

export interface LedgerView extends StoredPaymentsView {
  /** The server may have older ones: until it denies that, a loader stands at the end. */
  hasMoreAtServer: boolean;
  /** There is nothing to show, and that is to be said. */
  isEmpty: boolean;
}

/** What is the lowest in view, or nearly so: a row, the list's end, or nothing of it. */
export type Lowest = HistoryRow | 'END' | undefined;

/** How far the phone has the server's payments. */
export interface SyncState {
  /** All from this time on, apart from the very newest; none before the first answer. */
  from?: number;
  /** The server has said that there are none before this time, or none at all. */
  end?: number | 'NO_PAYMENTS';
  /** It has answered since the list began. */
  hasAnswered: boolean;
}

export function viewOf(
  { rows, hasMoreStored }: StoredPaymentsView,
  synced: SyncState,
  source?: string,
): LedgerView {
  const hasMoreAtServer = !isAtEnd(synced);
  // Recharges are few. That there are none is said at once, and taken back when one turns up.
  const isKnown = !hasMoreAtServer || (source === PaymentSource.BILLS && synced.hasAnswered);
  return {
    rows,
    hasMoreStored,
    hasMoreAtServer,
    isEmpty: rows.length === 0 && !hasMoreStored && isKnown,
  };
}

/** What the server has said holds for where the phone stood: that may have begun anew since. */
function isAtEnd({ from, end }: SyncState): boolean {
  if (end === undefined || end === 'NO_PAYMENTS') {
    return end !== undefined && from === undefined;
  }
  return from !== undefined && from <= end;
}

/**
 * Whether the user looks at the end of what the phone surely has. A row from before that may be an old
 * payment that was stored alone, with others missing above it.
 */
export function isMoreWanted(
  { rows, hasMoreStored, hasMoreAtServer }: LedgerView,
  lowest: Lowest,
  { from = Infinity }: SyncState,
): boolean {
  const isEndInView = lowest === 'END' || rows.length === 0;
  const row = lowest === 'END' ? rows.at(-1) : lowest;
  return (
    hasMoreAtServer &&
    ((isEndInView && !hasMoreStored) || (row !== undefined && (row.epochTimestamp ?? 0) < from))
  );
}

/** Where the server's payments end, after its answer to who has asked for those before a time. */
export function endAfter(
  { txnDetailsData, hasMoreData }: LedgerAnswer,
  before: number | null | undefined,
): SyncState['end'] {
  return hasMoreData
    ? undefined
    : listOf(txnDetailsData).at(-1)?.epochTimestamp || before || 'NO_PAYMENTS';
}
