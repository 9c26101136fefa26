/*
 * Checks the sync of older payments as the app calls it, through `TransactionLedgerManager`, and
 * follows its effects to the server's requests, the stored rows and the bookmarks. Each test
 * begins with an empty ledger, no bookmarks and a signed-in session. There is no default answer
 * here, so each test has to script the server before its first sync.
 */
import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { phone } from '@/native/simulated/phone';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';
import { createPaginationRequestContext } from '@/serverPages/pages/fetch/ledgerRequests';
import { signedOutSession, updateSession } from '@/session/session';
import { serveScripts } from '@/testing/testServers';
import '@/db/register';
import '../register';
import { TransactionLedgerManager } from './TransactionLedgerManager';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

/**
 * The tests call this without its object, so it must not depend on `this`.
 */
const { fetchOldTransactions } = TransactionLedgerManager;

const server = serveScripts();

beforeEach(async () => {
  await Promise.all([
    phone.reset(),
    keyValueStore.clearAll(),
    database.write((db) => db.delete(Transaction)),
    store.dispatch(updateSession({ ...signedOutSession, isLoggedIn: true, at: 'at', rt: 'rt' })),
  ]);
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
    // Only an empty answer says that there are no older payments.
    dataSyncResponses: [
      { type: 'KVUPI__TRANSACTION', txnDetailsData, hasMoreData: txnDetailsData.length > 0 },
    ],
  },
});
/**
 * The sync should continue before 4 and move that bookmark back. The 9 belongs to newer payments
 * and has to stay.
 */
const bookmarks = { oldTransactionsSyncTime: 4, newTransactionsSyncTime: 9 };
const storedPayments = async () => {
  const rows = await database.read((db) => db.select().from(Transaction).orderBy(Transaction.id));
  return rows.map(({ id, payeeVpa }) => [id, payeeVpa]);
};

it('the sync adds the payments before the bookmark and the UPI addresses that stored ones lack, even with an outdated token', async () => {
  // These rows are given neither a time nor an address. The limit of 4 expected in the request
  // therefore has to come from the bookmark, and the answer can fill in an address.
  await database.write((db) => db.insert(Transaction).values([{ id: 'T3' }, { id: 'T4' }]));
  await updateTxnLedgerSyncConfig(JSON.stringify(bookmarks));
  // The empty 206 answer makes the client repeat the request with `rt`. The payments come only
  // with the second answer, so the test looks at the body of the second request.
  server.script([{ status: 206, body: '' }, { body: answerOf(payment(3), payment(2)) }]);
  await fetchOldTransactions(49);
  expect(server.requests.map(({ headers }) => headers.rt)).toEqual([undefined, 'rt']);
  expect(JSON.parse(server.requests[1]!.body).dataSyncRequests).toEqual(
    createPaginationRequestContext(4, 49),
  );
  // T2 is added and T3 gets the address that it lacked. T4 isn't in the answer, so its address
  // stays null.
  expect(await storedPayments()).toEqual([
    ['T2', 'meera@kavora'],
    ['T3', 'meera@kavora'],
    ['T4', null],
  ]);
  expect(await retrieveTxnLedgerSyncConfig()).toEqual({ ...bookmarks, oldTransactionsSyncTime: 2 });
});

it('the sync fetches all payments in batches if the phone is set to bring everything', async () => {
  phone.modules.TransactionLedgerModule.change({ sync: 'bringsAll' });
  // The last page is empty and so has `hasMoreData` set to false, which ends the sync after three
  // requests.
  const pages = [answerOf(payment(7), payment(6)), answerOf(payment(5)), answerOf()];
  server.script(pages.map((body) => ({ body })));
  await fetchOldTransactions(1);
  expect((await storedPayments()).map(([id]) => id)).toEqual(['T5', 'T6', 'T7']);
  const requests = server.requests.map(({ body }) => JSON.parse(body).dataSyncRequests[0]);
  // Each batch continues before the oldest payment of the one before it: no limit at first, then 6
  // after payments 7 and 6, then 5 after payment 5.
  expect(requests.map(({ toTimestampMilli }) => toTimestampMilli)).toEqual([undefined, 6, 5]);
});

it('the sync stores nothing after the user has signed out, and sends no further request', async () => {
  // Resolved by hand, so that the answer comes after the sign-out however fast the test runs.
  const left = Promise.withResolvers();
  server.script([{ after: left.promise, body: answerOf(payment(2)) }]);
  const fetched = fetchOldTransactions(49);
  // Signing out before the request is sent would test another case, in which no request is made at
  // all.
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await store.dispatch(updateSession(signedOutSession));
  left.resolve(undefined);
  await fetched;
  // This second sync begins when the user is already signed out. The count of requests below stays
  // at 1, so it ends without asking the server.
  await fetchOldTransactions(49);
  expect(server.requests).toHaveLength(1);
  expect([await storedPayments(), await retrieveTxnLedgerSyncConfig()]).toEqual([[], undefined]);
});

// The three messages tell the causes apart: the first comes from the server's status 500, the
// others from the phone's settings.
it('the sync fails if the server does, or if the phone is set so, even after a restart', async () => {
  const { TransactionLedgerModule } = phone.modules;
  server.script([{ status: 500 }]);
  await expect(fetchOldTransactions(49)).rejects.toThrow("can't be fetched");
  TransactionLedgerModule.change({ sync: 'fails' });
  await expect(fetchOldTransactions(49)).rejects.toThrow('could not be synced');
  TransactionLedgerModule.change({ sync: 'missing' });
  // Shows that the phone keeps its setting across a restart, as the sync is still missing
  // afterwards.
  phone.restart();
  await expect(fetchOldTransactions(49)).rejects.toThrow('is missing');
});
