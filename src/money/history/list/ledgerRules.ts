import { PaymentSource } from '@/db/columns';
import type { SyncState } from '../sync/syncState';
import type { HistoryRow } from './HistoryRow';
import type { StoredPaymentsView } from './storedPayments';

export interface LedgerView extends StoredPaymentsView {
  /** Whether the server may have older payments. */
  hasMoreAtServer: boolean;
  /** The list has nothing to show, and the screen should say so. */
  isEmpty: boolean;
  /** Older payments are being fetched, and the current search may find more among them. */
  canFindMore: boolean;
}

/** The stored payments that a search has found. */
export interface FoundPayments extends StoredPaymentsView {
  /** The earliest time that its filters allow. */
  since?: number;
}

/**
 * The lowest row in view, or "END" if the end of the list is in view or close to it. Undefined if
 * no row is in view.
 */
export type LowestInView = HistoryRow | 'END' | undefined;

export function viewOf(
  { rows, hasMoreStored }: StoredPaymentsView,
  synced: SyncState,
  source?: string,
  found?: FoundPayments,
): LedgerView {
  const hasMoreAtServer = synced.end !== synced.from;
  // Recharges are few, so it may take long to find one. Their list therefore counts as empty after
  // the first answer, until a recharge turns up among older payments.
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

/** Whether the phone has all payments of the period that the filters allow. */
const isCovered = ({ since = 0 }: FoundPayments, { from = Infinity }: SyncState) => from <= since;

/**
 * Whether older payments should be fetched. That is the case if the user has reached the end of the
 * list or of the search results, or if a row from before `synced.from` is in view. Such a payment
 * may have been stored on its own, with others missing above it. Until the phone has the newest
 * payments, no older ones are fetched.
 */
export function isOlderWanted(
  view: LedgerView,
  lowest: LowestInView,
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
