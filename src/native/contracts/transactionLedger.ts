/**
 * Brings the user's payments into the table `transaction` while the app does other things. It asks the
 * server as the user who is signed in, writes the rows of one answer at once, and writes nothing for a
 * user who has left.
 */
export interface TransactionLedgerModule {
  /**
   * Asks for this many payments before the bookmark `oldTransactionsSyncTime`, or before the oldest
   * stored one where that is newer; for the newest where either is missing. Adds those that the table
   * lacks, gives stored ones the UPI addresses that they lack, as rows of earlier versions do, then moves
   * the bookmark. Where `newTransactionsSyncTime` is missing, it becomes the time of the newest one that
   * came: else the app would ask for the newest alone, and miss what came between. A bookmark that the
   * app has moved or reset meanwhile stays: payments may lie between there and these.
   */
  fetchOldTransactions: (count: number) => Promise<void>;
}
