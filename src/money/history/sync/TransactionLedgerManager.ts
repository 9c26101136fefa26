import { nativeModule } from '@/native/nativeModule';

/** The sync that fetches older payments whenever a history is opened. */
export const TransactionLedgerManager = {
  fetchOldTransactions: (count: number): Promise<void> =>
    nativeModule('TransactionLedgerModule').fetchOldTransactions(count),
};
