import { defineModule } from '../defineModule';

export const transactionLedgerModule = defineModule('TransactionLedgerModule', {
  calls: () => ({
    syncTransactions: async () => undefined,
    fetchOldTransactions: async () => undefined,
    fetchNewTransactions: async () => undefined,
    fetchPendingTransactions: async () => undefined,
  }),
});
