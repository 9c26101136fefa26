import { database } from '@/db/database';
import { nativeModule } from '@/native/nativeModule';

/**
 * The sync of the ledger that the phone's native code runs, independently of the app's requests.
 */
export const TransactionLedgerManager = {
  /** Adds up to this many older transactions to the table. Rejects if there is no native sync. */
  async fetchOldTransactions(count: number): Promise<void> {
    try {
      await nativeModule('TransactionLedgerModule').fetchOldTransactions(count);
    } finally {
      // Some rows may have been written even if the sync has failed.
      database.refreshLiveQueries();
    }
  },
};
