import { type AnalyticsSink, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { errorText } from '@/platform/json';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import { TransactionRepository } from './TransactionRepository';

/**
 * Returns how many transactions are stored, and the bookmarks that say how far they are synced.
 * Returns undefined if either can't be read.
 */
export async function fetchTxnConfigTimeAndTxnList() {
  try {
    const txnCount = await TransactionRepository.countTransactions();
    const bookmarks = await retrieveTxnLedgerSyncConfig();
    return {
      txnCount,
      oldTxnConfigTime: bookmarks?.oldTransactionsSyncTime,
      newTxnConfigTime: bookmarks?.newTransactionsSyncTime,
    };
  } catch (error) {
    report('TXN_LEDGER_DEBUGGING', 'TXN_CONFIG_COUNT_FETCH_FAILED', errorText(error), ['Relic']);
    return undefined;
  }
}

/**
 * Whether every stored transaction names a bank. The filter for accounts doesn't find the others.
 */
export async function checkIfMigrationIsComplete(): Promise<boolean> {
  const missing = await TransactionRepository.getTransactionWithNullPayerPayeeBank();
  report(
    'LEDGER_SEARCH_FILTER_DEBUGGING',
    missing > 0 ? 'BANK_DATA_MIGRATION_PENDING' : 'BANK_DATA_MIGRATION_SUCCESS',
    missing,
    ['Vurorov', 'Relic'],
  );
  return missing === 0;
}

function report(
  eventType: 'TXN_LEDGER_DEBUGGING' | 'LEDGER_SEARCH_FILTER_DEBUGGING',
  eventName: keyof typeof EVENT_TYPE,
  msg: unknown,
  sinks: readonly AnalyticsSink[],
): void {
  reportEvent(eventType, EVENT_TYPE[eventName], sinks, { msg });
}
