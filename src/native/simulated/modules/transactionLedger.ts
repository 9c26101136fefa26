import { needUpcall } from '@/platform/upcalls/upcalls';
import { defineModule } from '../defineModule';

export const transactionLedgerModule = defineModule('TransactionLedgerModule', {
  kept: { sync: 'works' as 'works' | 'bringsAll' | 'fails' | 'missing' },
  isInBuild: ({ sync }) => sync !== 'missing',
  calls: (module) => ({
    async fetchOldTransactions(count) {
      const { sync } = module.state;
      if (sync === 'fails') {
        throw new Error('The ledger could not be synced');
      }
      await needUpcall('bringOlderPayments')(sync === 'bringsAll' ? 'all' : count);
    },
  }),
});
