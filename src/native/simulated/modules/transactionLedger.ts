import { currentState } from '@/platform/storeRef';
import { defineModule } from '../defineModule';

export const transactionLedgerModule = defineModule('TransactionLedgerModule', {
  kept: { sync: 'works' as 'works' | 'bringsAll' | 'fails' | 'missing' },
  isInBuild: ({ sync }) => sync !== 'missing',
  calls: (module) => {
    async function sync(work?: () => Promise<void>): Promise<void> {
      if (module.state.sync === 'fails') {
        throw new Error('The ledger could not be synced');
      }
      await work?.();
    }
    return {
      syncTransactions: () => sync(),
      fetchOldTransactions: (count) =>
        sync(async () => {
          const asked = currentState()?.Auth;
          if (asked?.SESSION?.isLoggedIn) {
            const { fetchAllOlderPayments, fetchOlderPayments } = await import('../storedLedger');
            const hasUserLeft = () => currentState()?.Auth.departures !== asked.departures;
            await (module.state.sync === 'bringsAll'
              ? fetchAllOlderPayments(asked.SESSION, hasUserLeft)
              : fetchOlderPayments(count, asked.SESSION, hasUserLeft));
          }
        }),
      fetchNewTransactions: () => sync(),
      fetchPendingTransactions: () => sync(),
    };
  },
});
