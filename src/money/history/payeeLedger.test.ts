/*
 * Runs the payee ledger functions against a real table, the store and a simulated phone. Each test
 * fills the ledger with a chosen number of rows without an address, calls one of the functions,
 * and then looks at four things: the flag in the contacts slice, the stored bookmarks, the calls
 * to the native module and the reported events.
 */
import { store } from '@/app/store';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { phone } from '@/native/simulated/phone';
import { getContactSliceState, updateFetchContactVpaState } from '@/people/contacts/ContactsSlice';
import { EventManager } from '@/platform/analytics/EventManager';
import {
  getIsSyncResetDoneForVpa,
  setIsSyncResetDoneForVpa,
} from '@/platform/storage/AsyncStorageUtil';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';
import { userSignedOut } from '@/session/session';
import './register';
import { handleP2PContactFetch, setP2PLedgerState } from './payeeLedger';

/**
 * The spy still calls the real method; it only records the calls.
 */
const events = jest.spyOn(EventManager, 'triggerGenericClientEvent');
const reported = () => events.mock.calls.map(([{ eventName, params }]) => [eventName, params]);
const isMatching = () => getContactSliceState(store.getState());
/**
 * Keeps the name and the first argument of each native call, which for `fetchOldTransactions` is
 * the number of transactions to fetch.
 */
const asked = () => phone.calls('TransactionLedgerModule').map(({ call, args }) => [call, args[0]]);

const bookmarks = { oldTransactionsSyncTime: 5, newTransactionsSyncTime: 9 };

/** Fills the ledger with one transaction that names an address, and this many that don't. */
async function fillLedger(unmatched: number) {
  const rows = Array.from({ length: unmatched }, (_, index) => ({ id: `T${index}` }));
  // Emptying and filling happen in one write, so rows of an earlier test can't be counted. The
  // named row shows that rows with an address are left out of the count, and it keeps the list of
  // values from being empty when `unmatched` is 0.
  await database.write(async (db) => {
    await db.delete(Transaction);
    await db.insert(Transaction).values([...rows, { id: 'named', payerVpa: 'meera@kavora' }]);
  });
}

// A new database resets the bookmarks, so it has to exist before they are set.
beforeAll(() => fillLedger(0));

beforeEach(async () => {
  await phone.reset();
  await setIsSyncResetDoneForVpa(false);
  await updateTxnLedgerSyncConfig(JSON.stringify(bookmarks));
  store.dispatch(updateFetchContactVpaState(false));
  // Cleared last, so that events caused by the setup above don't show up in a test.
  events.mockClear();
});

const reset = { oldTransactionsSyncTime: null, newTransactionsSyncTime: null };

test.each([
  [
    'with one row without an address, contacts are matched',
    1,
    false,
    { matching: true, kept: bookmarks, resets: [] },
  ],
  [
    'with two rows without an address, the ledger is fetched again',
    2,
    false,
    { matching: false, kept: reset, resets: [false, true] },
  ],
  [
    'the ledger is fetched again only once',
    2,
    true,
    { matching: false, kept: bookmarks, resets: [true] },
  ],
])('%s', async (_, unmatched, isDone, { matching, kept, resets }) => {
  await fillLedger(unmatched);
  await setIsSyncResetDoneForVpa(isDone);
  await handleP2PContactFetch();
  expect(isMatching()).toBe(matching);
  expect(await retrieveTxnLedgerSyncConfig()).toEqual(kept);
  // With one row the mark stays false. With two rows it ends up true, either because this run has
  // set it or because it was true before.
  expect(await getIsSyncResetDoneForVpa()).toBe(unmatched > 1);
  expect(asked()).toEqual([['fetchOldTransactions', 40]]);
  // `resets` lists the `isResentDone` values in order: the first belongs to the start event, the
  // second to the end event. `[false, true]` thus expects both events, and `[true]` only the
  // start.
  expect(reported()).toEqual([
    ['TXNS_WITH_NULL_VPA_COUNT', { txnWithNullVpaCount: unmatched }],
    ...resets.map((isResentDone, index) => [
      ['SYNC_CONFIG_RESET_START', 'SYNC_CONFIG_RESET_END'][index],
      { isResentDone },
    ]),
  ]);
});

test('the launch turns the matching of contacts on, but fetches and reports nothing', async () => {
  // The larger ledger has to come first. `setP2PLedgerState` only ever turns the flag on, so in
  // the other order it would still be true from the first call.
  await fillLedger(2);
  await setP2PLedgerState();
  expect(isMatching()).toBe(false);
  await fillLedger(1);
  await setP2PLedgerState();
  expect(isMatching()).toBe(true);
  expect([asked(), reported()]).toEqual([[], []]);
});

test('a count for a user who has left has no effect on the next one', async () => {
  await fillLedger(0);
  // Both calls start before the user signs out, and are awaited only afterwards. Awaiting them
  // here would let the counts finish while the user is still there.
  const ends = [setP2PLedgerState(), handleP2PContactFetch()];
  store.dispatch(userSignedOut());
  await Promise.all(ends);
  expect(isMatching()).toBe(false);
  expect(asked()).toEqual([]);
});

test('a failure of the native sync is reported', async () => {
  await fillLedger(0);
  phone.modules.TransactionLedgerModule.change({ sync: 'fails' });
  await handleP2PContactFetch();
  // `handleP2PContactFetch` doesn't wait for the native sync, so its failure may be reported
  // later. One turn of the event loop lets that handler run.
  await new Promise(setImmediate);
  const failure = { msg: 'The ledger could not be synced', location: 'ledgerUtils' };
  expect(reported()).toContainEqual(['NATIVE_DB_FAILURE', failure]);
});
