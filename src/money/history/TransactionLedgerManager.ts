import { database } from '@/db/database';
import { nativeModule } from '@/native/nativeModule';

/** The phone's own sync of the ledger, which goes on beside the app's requests. */
export const TransactionLedgerManager = {
  /** Brings this many older transactions into the table. Fails where the phone has no such sync. */
  async fetchOldTransactions(count: number): Promise<void> {
    try {
      await nativeModule('TransactionLedgerModule').fetchOldTransactions(count);
    } finally {
      // Also after a failure: some rows may have been written before it.
      database.refreshLiveQueries();
    }
  },
};
