import { updateTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';

/** Forgets the ledger, which belongs to the UPI ID that the user gives up. */
export async function deregisterRoutineCleanup(): Promise<void> {
  const { TransactionRepository } = await import('@/history/TransactionRepository');
  await TransactionRepository.resetDB();
  await resetLedgerBookmarks();
}

/** The next ledger is read from its beginning. */
export const resetLedgerBookmarks = () =>
  updateTxnLedgerSyncConfig(
    JSON.stringify({ oldTransactionsSyncTime: null, newTransactionsSyncTime: null }),
  );
