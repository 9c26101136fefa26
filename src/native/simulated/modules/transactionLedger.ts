import { createTurns } from '@/platform/async';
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
      if (sync === 'bringsAll') {
        await inTurn(bringAll);
      } else {
        await needUpcall('bringOlderPayments')(count);
      }
    },
  }),
});

/** Each visit of the history starts a sync. A later one only fetches what is left. */
const inTurn = createTurns();

async function bringAll(): Promise<void> {
  while (await needUpcall('bringOlderPayments')(BATCH_SIZE)) {
    // Each batch begins where the one before it has ended.
  }
}
