import { resetLedgerBookmarks } from '@/money/history/ledgerBookmarks';

/**
 * Forgets the ledger, which belongs to the UPI ID that the user gives up. The bookmarks go first: the
 * app may be killed in between, and with them an empty ledger would stay empty.
 */
export async function deregisterRoutineCleanup(): Promise<void> {
  await resetLedgerBookmarks();
  const { TransactionRepository } = await import('@/money/history/TransactionRepository');
  await TransactionRepository.resetDB();
  // An answer may have moved them since, whose payments are gone with the others.
  await resetLedgerBookmarks();
}
