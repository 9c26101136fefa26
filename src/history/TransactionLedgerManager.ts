import { database } from '@/db/database';
import { nativeModule } from '@/native/nativeModule';

/** The phone's own sync of the ledger, which goes on beside the app's requests. */
export const TransactionLedgerManager = {
  /** Brings this many older transactions into the table. Fails where the phone has no such sync. */
  fetchOldTransactions: (count: number): Promise<void> =>
    thenRefresh(nativeModule('TransactionLedgerModule').fetchOldTransactions(count)),

  /** The same for newer ones. */
  fetchNewTransactions: (count: number): Promise<void> =>
    thenRefresh(nativeModule('TransactionLedgerModule').fetchNewTransactions(count)),
};

/** Also after a failure: some rows may have been written before it. */
function thenRefresh(sync: Promise<void>): Promise<void> {
  return sync.finally(() => database.refreshLiveQueries());
}
