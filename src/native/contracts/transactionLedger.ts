export interface TransactionLedgerModule {
  /** Adds this many payments to the ledger, from before those that the phone has. */
  fetchOldTransactions: (count: number) => Promise<void>;
}
