/*
 * Starts syncs through the native module `TransactionLedgerModule` and checks the requests that
 * reach the scripted server, the rows in the database and the two bookmarks that tell which times
 * are covered. Database, storage, session and phone are shared by the tests, so they are put into
 * a known state before each one. The time of a payment is also its amount and part of its ID,
 * which lets expected rows be read from the numbers.
 */
import { store } from '@/app/store';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { nativeModule } from '@/native/nativeModule';
import { phone } from '@/native/simulated/phone';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';
import { signedOutSession, updateSession, userSignedOut } from '@/session/session';
import { serveScripts } from '@/testing/testServers';
import './register';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

const ledger = nativeModule('TransactionLedgerModule');

const server = serveScripts();

beforeEach(async () => {
  await Promise.all([
    phone.reset(),
    keyValueStore.clearAll(),
    database.write((db) => db.delete(Transaction)),
    store.dispatch(updateSession({ ...signedOutSession, isLoggedIn: true, at: 'at', rt: 'rt' })),
  ]);
  // The answer for tests that script no other. The newest payment comes first, as the request's
  // descending order asks, because the sync takes the first and last items as the newest and
  // oldest.
  server.script([{ body: answerOf(payment(3), payment(2)) }]);
});

const payment = (time: number) => ({
  transactionId: `T${time}`,
  amount: time,
  epochTimestamp: time,
  payeeVpa: 'meera@kavora',
});
const answerOf = (...txnDetailsData: object[]) => ({
  RESPONSE: {
    actionSuccess: true,
    dataSyncResponses: [{ type: 'KVUPI__TRANSACTION', txnDetailsData }],
  },
});
/**
 * The amount of 0 and the lacking UPI address differ from what `payment` gives, so a test can see
 * which fields of a stored row an answer has changed.
 */
const storePayments = (...times: number[]) =>
  database.write((db) =>
    db
      .insert(Transaction)
      .values(times.map((time) => ({ id: `T${time}`, amount: 0, epochTimestamp: time }))),
  );
/**
 * The 9 is later than the payments that the server sends, so a test notices if a sync of older
 * payments overwrites it.
 */
const storeBookmarks = (oldTransactionsSyncTime: number) =>
  updateTxnLedgerSyncConfig(
    JSON.stringify({ oldTransactionsSyncTime, newTransactionsSyncTime: 9 }),
  );
const storedPayments = async () => {
  const rows = await database.read((db) => db.select().from(Transaction).orderBy(Transaction.id));
  return rows.map(({ id, amount, payeeVpa }) => [id, amount, payeeVpa]);
};

// The last column is the time before which payments are requested: the later of the bookmark and
// the oldest stored payment. Bookmark 5 with payments 4 and 8 gives 5, and with 7 and 8 it gives
// 7. If either is lacking, there is no limit.
it.each([
  ['an empty ledger', 'the newest payments', undefined, [], undefined],
  ['a bookmark but no payments', 'the newest payments', 5, [], undefined],
  ['a payment from before the bookmark', 'payments before the bookmark', 5, [4, 8], 5],
  ['only payments from after the bookmark', 'payments before the oldest one', 5, [7, 8], 7],
])('with %s, the native sync requests %s', async (_, __, bookmark, stored, toTimestampMilli) => {
  if (bookmark) {
    await storeBookmarks(bookmark);
  }
  // Drizzle throws on an insert without values, so an empty ledger is left as it is.
  if (stored.length > 0) {
    await storePayments(...stored);
  }
  await ledger.fetchOldTransactions(49);
  expect(server.requests.map(({ headers, body }) => [headers.at, JSON.parse(body)])).toEqual([
    [
      'at',
      {
        actionRequestContext: { type: 'SYNC_DATA_REQUEST' },
        dataSyncRequests: [
          {
            type: 'KVUPI__TRANSACTION',
            from: 'APP',
            policy: 'FRESH',
            orderBy: 'DESC',
            limit: 49,
            ...(toTimestampMilli && { toTimestampMilli }),
          },
        ],
      },
    ],
  ]);
  // The answer holds payments 3 and 2, so the older bookmark moves to 2. The newer one becomes 3
  // only if there was none, and otherwise keeps its 9.
  expect(await retrieveTxnLedgerSyncConfig()).toEqual({
    oldTransactionsSyncTime: 2,
    newTransactionsSyncTime: bookmark ? 9 : 3,
  });
});

it('the native sync adds missing payments and UPI addresses and moves the bookmark, even with an outdated token', async () => {
  await storePayments(3, 4);
  await storeBookmarks(4);
  // The status 206 with an empty body stands for an outdated token. The client then repeats the
  // request with `rt`, and only this second one gets payments.
  server.script([{ status: 206, body: '' }, { body: answerOf(payment(3), payment(2)) }]);
  await ledger.fetchOldTransactions(49);
  expect(server.requests.map(({ headers }) => headers.rt)).toEqual([undefined, 'rt']);
  // T2 is new. T3 was stored with amount 0 and keeps it although the answer says 3, since only its
  // lacking address is filled in. T4 isn't in the answer and stays as it was.
  expect(await storedPayments()).toEqual([
    ['T2', 2, 'meera@kavora'],
    ['T3', 0, 'meera@kavora'],
    ['T4', 0, null],
  ]);
  expect(await retrieveTxnLedgerSyncConfig()).toEqual({
    oldTransactionsSyncTime: 2,
    newTransactionsSyncTime: 9,
  });
});

it('the native sync fetches all payments in batches if the phone is set to bring everything', async () => {
  phone.modules.TransactionLedgerModule.change({ sync: 'bringsAll' });
  const pages = [answerOf(payment(7), payment(6)), answerOf(payment(5)), answerOf()];
  server.script(pages.map((body) => ({ body })));
  await ledger.fetchOldTransactions(1);
  expect((await storedPayments()).map(([id]) => id)).toEqual(['T5', 'T6', 'T7']);
  const bounds = server.requests.map(({ body }) => JSON.parse(body).dataSyncRequests[0]);
  // The first request has no limit, because the ledger is empty. The first page ends with payment
  // 6 and the second with 5, so these are the next limits. The empty third page ends the loop.
  expect(bounds.map(({ toTimestampMilli }) => toTimestampMilli)).toEqual([undefined, 6, 5]);
});

it('the native sync stores nothing if the user signs out during the request', async () => {
  // The delay keeps the answer back long enough for the sign-out below to come first.
  const after = new Promise((resolve) => setTimeout(resolve, 50));
  server.script([{ after, body: answerOf(payment(2)) }]);
  const fetched = ledger.fetchOldTransactions(49);
  // The sync isn't awaited before this, so the user leaves while it is running.
  store.dispatch(userSignedOut());
  await fetched;
  expect(server.requests).toHaveLength(1);
  // Rows and bookmarks have to stay untouched together. A bookmark without its payments would make
  // later syncs skip them.
  expect([await storedPayments(), await retrieveTxnLedgerSyncConfig()]).toEqual([[], undefined]);
});

it('the native sync can be set to fail or to be missing, even after a restart', async () => {
  const { TransactionLedgerModule } = phone.modules;
  TransactionLedgerModule.change({ sync: 'fails' });
  await expect(ledger.fetchOldTransactions(49)).rejects.toThrow('could not be synced');
  TransactionLedgerModule.change({ sync: 'missing' });
  // The setting has to outlast the restart, so the call after it still fails.
  phone.restart();
  await expect(ledger.fetchOldTransactions(49)).rejects.toThrow('is missing');
  TransactionLedgerModule.change({ sync: 'works' });
  await ledger.fetchOldTransactions(49);
  expect(await storedPayments()).toHaveLength(2);
});
