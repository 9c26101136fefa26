import { updateTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';

/** The next ledger is read from its beginning. */
export const resetLedgerBookmarks = () =>
  updateTxnLedgerSyncConfig(
    JSON.stringify({ oldTransactionsSyncTime: null, newTransactionsSyncTime: null }),
  );
