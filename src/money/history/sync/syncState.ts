import { listOf } from '@/platform/json';
import type { LedgerAnswer } from './askForPayments';
import { spanOfAnswer } from './ledgerBookmarks';

/** How much of the server's ledger the phone has. */
export interface SyncState {
  /**
   * The phone has all payments from this time on, except for the very newest. Undefined before the
   * first answer.
   */
  from: number | undefined;
  /**
   * The value of `from` when the server said that it has no older payments. If `from` has another
   * value now, the ledger has been reset since, and older payments may be missing again.
   */
  end: number | undefined | 'UNKNOWN';
  /** The server has answered since the list was created. */
  hasAnswered: boolean;
  /**
   * The last request for older payments has failed or brought nothing new, or the phone is offline.
   */
  isStuck: boolean;
}

/** Returns `SyncState.end` after an answer to a request for payments before the given time. */
export function endAfter(
  { txnDetailsData, hasMoreData }: LedgerAnswer,
  before: number | undefined,
): SyncState['end'] {
  return hasMoreData ? 'UNKNOWN' : (spanOfAnswer(listOf(txnDetailsData))?.first ?? before);
}
