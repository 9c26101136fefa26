import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { errorText } from '@/platform/json/errorText';
import { resetLedgerBookmarks } from './ledgerBookmarks';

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
