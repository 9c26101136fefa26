import { PaymentSource } from '@/db/columns';
import { listOf } from '@/platform/json';
import { spanOfAnswer } from '../ledgerBookmarks';
import type { LedgerAnswer } from './askForPayments';
import type { HistoryRow } from './HistoryRow';
import type { StoredPaymentsView } from './storedPayments';

export interface LedgerView extends StoredPaymentsView {
  /** The server may have older ones: until it denies that, a loader stands at the end. */
  hasMoreAtServer: boolean;
  /** There is nothing to show, and that is to be said. */
  isEmpty: boolean;
  /** Older payments are being fetched, among which the present search may find more. */
  canFindMore: boolean;
}

/** What a search has found among the stored payments. */
export interface FoundPayments extends StoredPaymentsView {
  /** The earliest time that its filters allow. */
  since?: number;
}

/** What is the lowest in view, or nearly so: a row, the list's end, or nothing of it. */
export type Lowest = HistoryRow | 'END' | undefined;

/** How far the phone has the server's payments. */
export interface SyncState {
  /** All from this time on, apart from the very newest; none before the first answer. */
  from: number | undefined;
  /** Where that stood when the server said that it has no older ones. It may have begun anew since. */
  end: number | undefined | 'UNKNOWN';
  /** It has answered since the list began. */
  hasAnswered: boolean;
  /** The last request for older ones has failed or brought nothing new, or the phone is offline. */
  isStuck: boolean;
}

export function viewOf(
  { rows, hasMoreStored }: StoredPaymentsView,
  synced: SyncState,
  source?: string,
  found?: FoundPayments,
): LedgerView {
  const hasMoreAtServer = synced.end !== synced.from;
  // Recharges are few. That there are none is said at once, and taken back when one turns up.
  const isKnown = !hasMoreAtServer || (source === PaymentSource.BILLS && synced.hasAnswered);
  return {
    rows,
    hasMoreStored,
    hasMoreAtServer,
    isEmpty: rows.length === 0 && !hasMoreStored && isKnown,
    canFindMore:
      found !== undefined && hasMoreAtServer && !synced.isStuck && !isCovered(found, synced),
  };
}

/** The phone has all payments of the time that the filters allow. */
const isCovered = ({ since = 0 }: FoundPayments, { from = Infinity }: SyncState) => from <= since;

/**
 * Whether the user looks at the end of what the phone surely has, in the whole list or in what a
 * search has found. A row from before that may be an old payment that was stored alone, with others
 * missing above it. Where the phone has none yet, there are no older ones: the newest come first.
 */
export function isOlderWanted(
  view: LedgerView,
  lowest: Lowest,
  synced: SyncState,
  found?: FoundPayments,
): boolean {
  const { from } = synced;
  if (!view.hasMoreAtServer || from === undefined || (found && isCovered(found, synced))) {
    return false;
  }
  const { rows, hasMoreStored } = found ?? view;
  const isEndInView = lowest === 'END' || rows.length === 0;
  const row = lowest === 'END' ? rows.at(-1) : lowest;
  return (isEndInView && !hasMoreStored) || (row?.epochTimestamp ?? Infinity) < from;
}

/** Where the server's payments end, after its answer to who has asked for those before a time. */
export function endAfter(
  { txnDetailsData, hasMoreData }: LedgerAnswer,
  before: number | undefined,
): SyncState['end'] {
  return hasMoreData ? 'UNKNOWN' : (spanOfAnswer(listOf(txnDetailsData))?.first ?? before);
}
