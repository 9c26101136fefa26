/**
 * Fetches the user's payments into the table `transaction` in the background. It sends its requests
 * for the signed-in user, writes the rows of a response in a single write, and writes nothing for a
 * user who has signed out meanwhile.
 */
export interface TransactionLedgerModule {
  /**
   * Fetches up to `count` older payments, and adds them to the table. The fetch begins at the
   * bookmark `oldTransactionsSyncTime`, or at the oldest stored payment if that is newer. If there
   * is no bookmark or no stored payment, it begins with the user's newest payment.
   *
   * A payment that is already in the table stays as it is. Only UPI addresses are filled in, because
   * earlier versions of the app didn't store them.
   *
   * Afterwards, the bookmarks have to say which payments the table contains:
   *
   * - `oldTransactionsSyncTime` becomes the time of the oldest fetched payment. If the app has changed
   *   this bookmark during the fetch, it stays as it is, because payments may be missing between the
   *   two times.
   * - `newTransactionsSyncTime` becomes the time of the newest fetched payment, unless it is set
   *   already.
   */
  fetchOldTransactions: (count: number) => Promise<void>;
}
