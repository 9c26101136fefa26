import { needUpcall } from '@/platform/upcalls/upcalls';
import { defineModule } from '../defineModule';

/** The app's other reads and writes wait while a batch is written, so it must not be too large. */
const BATCH_SIZE = 200;

export const transactionLedgerModule = defineModule('TransactionLedgerModule', {
  kept: { sync: 'works' as 'works' | 'bringsAll' | 'fails' | 'missing' },
  isInBuild: ({ sync }) => sync !== 'missing',
  calls: (module) => ({
    async fetchOldTransactions(count) {
      const { sync } = module.state;
      if (sync === 'fails') {
        throw new Error('The ledger could not be synced');
      }
      const bringsAll = sync === 'bringsAll';
      let hasMore: boolean;
      do {
        hasMore = await needUpcall('bringOlderPayments')(bringsAll ? BATCH_SIZE : count);
      } while (bringsAll && hasMore);
    },
  }),
});
