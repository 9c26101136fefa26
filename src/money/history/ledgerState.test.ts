import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { EventManager } from '@/platform/analytics/EventManager';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { updateTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import './register';
import { checkIfMigrationIsComplete, fetchTxnConfigTimeAndTxnList } from './ledgerState';

const events = jest.spyOn(EventManager, 'triggerGenericClientEvent');

const store = (id: string, payerBankName?: string) =>
  database.write(async (db) => {
    await db.insert(Transaction).values({ id, payerBankName });
  });

test('the ledger reports its size, its bookmarks and whether each payment names a bank', async () => {
  await store('T1', 'HDFC Bank');
  await updateTxnLedgerSyncConfig('{"oldTransactionsSyncTime":5,"newTransactionsSyncTime":9}');
  const state = { txnCount: 1, oldTxnConfigTime: 5, newTxnConfigTime: 9 };
  expect(await fetchTxnConfigTimeAndTxnList()).toEqual(state);
  expect(await checkIfMigrationIsComplete()).toBe(true);

  await store('T2');
  expect(await checkIfMigrationIsComplete()).toBe(false);
  jest.spyOn(keyValueStore, 'get').mockRejectedValueOnce(new Error('unreadable'));
  expect(await fetchTxnConfigTimeAndTxnList()).toBeUndefined();
  expect(events.mock.calls.map(([{ eventName }]) => eventName)).toEqual([
    'BANK_DATA_MIGRATION_SUCCESS',
    'BANK_DATA_MIGRATION_PENDING',
    'TXN_CONFIG_COUNT_FETCH_FAILED',
  ]);
});
