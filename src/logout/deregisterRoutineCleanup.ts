import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { errorText } from '@/platform/json';
import { updateTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';

/** Forgets the ledger, which belongs to the UPI ID that the user gives up. */
export async function deregisterRoutineCleanup(): Promise<void> {
  const { clearTransactions } = await import('./clearTables');
  // Whatever becomes of the rows, the user may give the UPI ID up.
  await clearTransactions().catch(reportFailure);
  await resetLedgerBookmarks();
}

function reportFailure(error: unknown): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DATA_SYNC_EVENT,
      eventName: EVENT_TYPE.TRANSACTION_DB_FAILURE,
      params: {
        error: errorText(error),
        customMsg: 'Failed to Clear DB',
        dbType: 'Transaction DB',
      },
    },
    ['Vurorov', 'Relic'],
  );
}

/** The next ledger is read from its beginning. */
export const resetLedgerBookmarks = () =>
  updateTxnLedgerSyncConfig(
    JSON.stringify({ oldTransactionsSyncTime: null, newTransactionsSyncTime: null }),
  );
