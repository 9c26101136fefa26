import { resetLedgerBookmarks } from '@/money/history/sync/ledgerBookmarks';

/**
 * Deletes the ledger, which belongs to the UPI ID that the user gives up. The bookmarks tell for
 * which time the ledger is complete, so they are reset first. If they were still there after the
 * app was killed, it would take the empty ledger for a complete one, and never fill it again.
 */
export async function deregisterRoutineCleanup(): Promise<void> {
  await resetLedgerBookmarks();
  const { TransactionRepository } = await import('@/money/history/TransactionRepository');
  await TransactionRepository.resetDB();
  // An answer of the server may have moved the bookmarks in the meantime, although its payments
  // have been deleted with the others.
  await resetLedgerBookmarks();
}
