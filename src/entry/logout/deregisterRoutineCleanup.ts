import { resetLedgerBookmarks } from '@/money/history/ledgerBookmarks';

/**
 * Deletes the ledger, which belongs to the UPI ID that the user gives up. The bookmarks, which tell
 * how far the ledger is complete, are reset first. If the app were killed before that, it would take
 * the empty ledger for a complete one, and never fill it again.
 */
export async function deregisterRoutineCleanup(): Promise<void> {
  await resetLedgerBookmarks();
  const { TransactionRepository } = await import('@/money/history/TransactionRepository');
  await TransactionRepository.resetDB();
  // An answer of the server may have moved the bookmarks in the meantime, although its payments have
  // been deleted with the others.
  await resetLedgerBookmarks();
}
