/**
 * Brings the user's payments into the table `transaction` while the app does other things. It asks the
 * server as the user whose session the phone holds, writes the rows of one answer at once, and writes
 * nothing for a user who has left. Counts are numbers of payments.
 */
export interface TransactionLedgerModule {
  syncTransactions: () => Promise<void>;
  /** Asks for payments older than the oldest stored one, and moves that bookmark. */
  fetchOldTransactions: (count: number) => Promise<void>;
  fetchNewTransactions: (count: number) => Promise<void>;
  fetchPendingTransactions: (value: unknown) => Promise<void>;
}
