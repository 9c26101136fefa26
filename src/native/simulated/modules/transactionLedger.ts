import { currentState } from '@/platform/storeRef';
import { defineModule } from '../defineModule';

export const transactionLedgerModule = defineModule('TransactionLedgerModule', {
  kept: { sync: 'works' as 'works' | 'fails' | 'missing' },
  isInBuild: ({ sync }) => sync !== 'missing',
  calls: (module) => {
    const unlessFailing =
      <Args extends unknown[]>(work?: (...args: Args) => Promise<void>) =>
      async (...args: Args) => {
        if (module.state.sync === 'fails') {
          throw new Error('The ledger could not be synced');
        }
        await work?.(...args);
      };
    return {
      syncTransactions: unlessFailing(),
      fetchOldTransactions: unlessFailing(async (count: number) => {
        const asked = currentState()?.Auth;
        if (asked?.SESSION?.isLoggedIn) {
          const { fetchOlderPayments } = await import('../fetchOlderPayments');
          const hasUserLeft = () => currentState()?.Auth.departures !== asked.departures;
          await fetchOlderPayments(count, asked.SESSION, hasUserLeft);
        }
      }),
      fetchNewTransactions: unlessFailing(),
      fetchPendingTransactions: unlessFailing(),
    };
  },
});
