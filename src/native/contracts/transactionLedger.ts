/**
 * Fetches the user's payments into the table `transaction` in the background. It sends its requests
 * for the signed-in user, writes the rows of a response in a single write, and writes nothing for a
 * user who has signed out meanwhile.
 */
export interface TransactionLedgerModule {
  /**
   * Requests this many payments from before the bookmark `oldTransactionsSyncTime`, or from before
   * the oldest stored payment if that is newer. If the bookmark or the payments are missing, it
   * requests the newest ones.
   *
   * The payments that the table lacks are added. Stored ones only get the UPI addresses that they
   * lack, which is the case for rows of earlier versions.
   *
   * After that, the bookmark moves to the oldest of these payments, unless the app has moved or
   * reset it meanwhile. In that case, payments may be missing between the bookmark and these. If
   * the bookmark `newTransactionsSyncTime` is missing, it gets the time of the newest of these
   * payments. Otherwise, the app would only request the newest payments, and miss those in between.
   */
  fetchOldTransactions: (count: number) => Promise<void>;
}
