/*
 * Checks how an answer from the server becomes rows, bookmarks and flags. Two tables test the pure
 * rules for the kind of an answer and for the next bookmarks. The other tests pass answers to
 * `handleDataSyncResponse` and watch the real store, table and key-value storage. Because the
 * writes go on in the background, they wait for events or for the flag before they look at the
 * result. Several hold back a write or a read to force an order of steps that is otherwise left to
 * chance.
 */
import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { Transaction } from '@/db/tables';
import { deregisterRoutineCleanup } from '@/entry/logout/deregisterRoutineCleanup';
import type { DataSyncRequest, TxnDetailsItem } from '@/network/wire/dataSync';
import { EventManager } from '@/platform/analytics/EventManager';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';
import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
} from '@/serverPages/pages/fetch/ledgerRequests';
import { userSignedOut } from '@/session/session';
import { TransactionRepository } from '../TransactionRepository';
import '../register';
import { kindOfAnswer, nextBookmarks } from './ledgerBookmarks';

/**
 * Without a time, both requests are unbounded, as on a phone that has no payments yet. They differ
 * in their order, which decides the kind of the answer.
 */
const older = createPaginationRequestContext(undefined, 30);
const newer = createRecentTxnRequestContext(30);
const open = [creatPendingTxnRequestContext(['T1'], 30)];

/** Creates an answer with one transaction for each time. */
const answer = (...times: number[]) => ({
  type: 'KVUPI__TRANSACTION' as const,
  txnDetailsData: times.map((time) => ({ transactionId: `T${time}`, epochTimestamp: time })),
});

/**
 * Joins the names of the flags that are set: '' for none, 'old' or 'new' for one, 'oldnew' for
 * both.
 */
const flags = () => {
  const { txnDBWritestatus, newTxnDBWritestatus } = store.getState().TxnLedger;
  return `${txnDBWritestatus ? 'old' : ''}${newTxnDBWritestatus ? 'new' : ''}`;
};
/**
 * As a set, the times compare equal whatever the order of the rows.
 */
const storedTimes = async () => {
  const rows = await database.read((db) => db.select().from(Transaction));
  return new Set(rows.map(({ epochTimestamp }) => epochTimestamp));
};
const bookmarks = async () => {
  const stored = await retrieveTxnLedgerSyncConfig();
  return [stored?.oldTransactionsSyncTime, stored?.newTransactionsSyncTime];
};

/**
 * The spy only records, so events still take their usual way.
 */
const events = jest.spyOn(EventManager, 'triggerGenericClientEvent');
const eventNames = () => events.mock.calls.map(([{ eventName }]) => eventName);

/** Delays the next write until the returned function is called. */
function holdWrite(): () => void {
  // Taken before the spy replaces it, so that the held call ends in a real write.
  const { writeTransactionsToDb } = TransactionRepository;
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Only the next call is held. Later ones pass, so a second answer can overtake the first.
  jest
    .spyOn(TransactionRepository, 'writeTransactionsToDb')
    .mockImplementationOnce(async (items) => {
      await isReleased;
      return writeTransactionsToDb(items);
    });
  return release;
}

beforeEach(async () => {
  // Signing out clears the flags and also marks writes left over from an earlier test as those of
  // a user who has left, so they can't move the bookmarks of this one.
  store.dispatch(userSignedOut());
  await database.write(async (db) => {
    await db.delete(Transaction);
  });
  // An empty object makes both bookmarks undefined, the state before the first answer.
  await updateTxnLedgerSyncConfig('{}');
  events.mockClear();
});
// With fake timers left on, the real pauses in other tests would never end.
afterEach(() => jest.useRealTimers());

// Only the first request counts. Newer payments followed by open ones are still an answer with
// newer payments, but a request for other data in front turns the same answer into a
// reconciliation.
test.each<[string, DataSyncRequest[], string]>([
  ['older payments', older, 'OLD_DATA_SYNC_RESPONSE'],
  ['newer payments', newer, 'NEW_DATA_SYNC_RESPONSE'],
  ['open payments', open, 'RECONCILIATION_DATA_SYNC_RESPONSE'],
  ['newer and open payments', [...newer, ...open], 'NEW_DATA_SYNC_RESPONSE'],
  [
    'other data before newer payments',
    [{ type: 'KVUPI__USER_INTENT', mandatory: true }, ...newer],
    'RECONCILIATION_DATA_SYNC_RESPONSE',
  ],
  ['nothing', [], 'RECONCILIATION_DATA_SYNC_RESPONSE'],
])('the first request decides the kind of the answer: %s', (_, [first], kind) => {
  expect(kindOfAnswer(first)).toBe(kind);
});

const olderThan = (time: number) => createPaginationRequestContext(time, 30);
const newerThan = (time: number) => createRecentTxnRequestContext(30, time);

// For example, older payments requested before 5 adjoin the span 5 to 9, so times 4 and 2 extend
// it to 2 to 9. If the span is 50 to 90 by then, the bound 5 lies before 50. Joining them would
// hide the gap from 5 to 50, so nothing changes. An unbounded answer may restart the span instead,
// unless the stored span ends later than the answer.
test.each<[string, DataSyncRequest[], unknown[], unknown[], number[] | undefined]>([
  // The columns: the rule, the request, the stored bookmarks, the times in the answer, and the new
  // bookmarks, or undefined if the answer doesn't affect them.
  ['the first payments set both', older, [undefined, undefined], [9, 5], [5, 9]],
  ['older payments move the first', olderThan(5), [5, 9], [4, 2], [2, 9]],
  ['the first newer payments set both', newer, [undefined, undefined], [5, 9], [5, 9]],
  ['newer payments move the second', newerThan(9), [5, 9], [10, 12], [5, 12]],
  ['open payments move neither', open, [5, 9], [1, 20], undefined],
  // Damaged times are ignored.
  ['times can be texts or missing', newerThan(9), [5, 9], [10, '12', undefined], [5, 12]],
  ['times that can’t be read are ignored', olderThan(5), [5, 9], [{}, 4, 2, 'never'], [2, 9]],
  ['negative times are ignored', olderThan(5), [5, 9], [4, 2, -1], [2, 9]],
  ['an answer without times moves neither', olderThan(5), [5, 9], [null], undefined],
  // Another answer has moved the bookmarks further in the meantime.
  ['the first never moves forward', olderThan(5), [1, 9], [4, 2], [1, 9]],
  ['the second never moves back', newerThan(9), [5, 20], [10, 12], [5, 20]],
  // The ledger has been reset since the request.
  ['late older payments set neither', olderThan(5), [undefined, undefined], [4, 2], undefined],
  ['older payments leave no gap', olderThan(5), [50, 90], [4, 2], undefined],
  ['late first payments move neither', older, [50, 90], [9, 5], undefined],
  ['late newer payments set neither', newerThan(9), [undefined, undefined], [10, 12], undefined],
  ['newer payments leave no gap', newerThan(9), [2, 4], [10, 12], undefined],
  ['payments from before both are ignored', newerThan(9), [50, 90], [10, 12], undefined],
  ['the newest payments replace older ones', newer, [2, 4], [50, 90], [50, 90]],
  // The app was killed between writing the two bookmarks.
  [
    'newer payments don’t set a missing first one',
    newerThan(9),
    [undefined, 9],
    [10, 12],
    undefined,
  ],
  ['the newest payments mend a wrong order', newer, [50, 9], [40, 90], [40, 90]],
  ['the newest payments set a missing second one', newer, [5, undefined], [50, 90], [50, 90]],
  ['the newest payments set a missing first one', newer, [undefined, 9], [50, 90], [50, 90]],
])('the two bookmarks of the ledger: %s', (_, [request], [old, recent], times, next) => {
  // The casts let damaged values through, which the types would forbid.
  const stored = { oldTransactionsSyncTime: old, newTransactionsSyncTime: recent };
  // All items can share one id, because the bookmarks depend only on the times.
  const items = times.map((epochTimestamp) => ({ transactionId: 'T', epochTimestamp }));
  expect(nextBookmarks(request, stored as object, items as TxnDetailsItem[])).toEqual(
    next && { oldTransactionsSyncTime: next[0], newTransactionsSyncTime: next[1] },
  );
});

/**
 * The rows come first, then the bookmarks. Open payments send the second event as well, although
 * they move no bookmark: it is reported when the stored bookmarks are read, before the next ones
 * are worked out.
 */
const written = ['DB_WRITE_SUCCESS', 'ASYNC_STORE_READ_SUCCESS'];
// An empty answer starts no write, so it sets no flag and sends a single event. Payments that come
// with a page have no requests and are written without any event.
test.each([
  { what: 'older ones', requests: older, times: [9, 5], flag: 'old', marks: [5, 9], sent: written },
  { what: 'newer ones', requests: newer, times: [5, 9], flag: 'new', marks: [5, 9], sent: written },
  { what: 'open ones', requests: open, times: [5, 9], flag: '', marks: [], sent: written },
  {
    what: 'none',
    requests: newer,
    times: [],
    flag: '',
    marks: [],
    sent: ['TXN_DATA_SYNC_RESPONSE'],
  },
  { what: 'ones with a page', requests: undefined, times: [5, 9], flag: '', marks: [], sent: [] },
])(
  'storing transactions ($what) sets the bookmarks $marks and the flag "$flag"',
  async ({ requests, times, flag, marks, sent }) => {
    await handleDataSyncResponse(answer(...times), requests);
    // This has to be checked at once, while the background write is still under way.
    expect(flags()).toBe(flag);
    // Open payments have no flag to wait for. Their second event shows that the rows are in the
    // table.
    await waitFor(() => expect(eventNames()).toEqual(sent));
    await waitFor(() => expect(flags()).toBe(''));
    expect(await storedTimes()).toEqual(new Set(times));
    // Where `marks` is empty, both sides are undefined.
    expect(await bookmarks()).toEqual([marks[0], marks[1]]);
  },
);

test.each([
  ['older', older],
  ['newer', newer],
  ['open', open],
])('%s transactions that fail to be written move no bookmark', async (_, requests) => {
  jest
    .spyOn(TransactionRepository, 'writeTransactionsToDb')
    .mockRejectedValueOnce(new Error('disk full'));
  await handleDataSyncResponse(answer(5), requests);
  // The list must match exactly, which shows that the bookmarks weren't even read. If they moved
  // without the rows, those payments would count as synced and not be requested again.
  await waitFor(() => expect(eventNames()).toEqual(['DB_WRITE_FAILED']));
  await waitFor(() => expect(flags()).toBe(''));
  expect(await bookmarks()).toEqual([undefined, undefined]);
});

test('answers that arrive together are all stored, and the flag stays set until the last write', async () => {
  await updateTxnLedgerSyncConfig('{"oldTransactionsSyncTime":5,"newTransactionsSyncTime":9}');
  // Holds the write of the first answer, with times 4 and 3, while the two after it go through.
  const release = holdWrite();
  await handleDataSyncResponse(answer(4, 3), olderThan(5));
  await handleDataSyncResponse(answer(4, 3, 2, 1), olderThan(5));
  await handleDataSyncResponse(answer(10, 12), newerThan(9));
  // The second answer moves the first bookmark from 5 to 1, and the third moves the other from 9
  // to 12.
  await waitFor(async () => expect(await bookmarks()).toEqual([1, 12]));
  // The flag for newer payments is cleared, but the held write is of the older kind and keeps that
  // flag set, even though another older answer has finished.
  await waitFor(() => expect(flags()).toBe('old'));
  release();
  await waitFor(() => expect(flags()).toBe(''));
  // Times 4 and 3 came twice. The late write also leaves the bookmark at 1, because the smaller
  // time wins.
  expect(await storedTimes()).toEqual(new Set([1, 2, 3, 4, 10, 12]));
});

test('a late answer for a user who has left changes nothing for the next one', async () => {
  const release = holdWrite();
  await handleDataSyncResponse(answer(5), newer);
  // Once the write has been called, it is past the check for a user who has left. Signing out
  // earlier would skip the write and test less.
  await waitFor(() => expect(TransactionRepository.writeTransactionsToDb).toHaveBeenCalled());
  store.dispatch(userSignedOut());
  expect(flags()).toBe('');

  // Keeps the next user's write open, so that the flag should still be set when the late one ends.
  const releaseNext = holdWrite();
  await handleDataSyncResponse(answer(7), newer);
  release();
  // Nothing signals that the late write has ended without an effect, so the test gives it a
  // moment.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(flags()).toBe('new');
  expect(await bookmarks()).toEqual([undefined, undefined]);
  releaseNext();
  await waitFor(() => expect(flags()).toBe(''));
  // A single payment is both the oldest and the newest, so both bookmarks are 7.
  expect(await bookmarks()).toEqual([7, 7]);
});

test('an answer that arrives while the ledger is emptied leaves no rows and no bookmarks', async () => {
  // Keeps the change of the bookmarks waiting in its read, after the rows are written.
  const read = Promise.withResolvers<null>();
  jest.spyOn(keyValueStore, 'get').mockReturnValueOnce(read.promise);
  await handleDataSyncResponse(answer(5, 9), newer);
  await waitFor(() => expect(eventNames()).toContain('DB_WRITE_SUCCESS'));
  // Not awaited yet, because the read that is still open is only released by the timer below.
  const emptied = deregisterRoutineCleanup();
  setTimeout(read.resolve, 20, null);
  await emptied;
  await waitFor(() => expect(flags()).toBe(''));
  expect(await storedTimes()).toEqual(new Set());
  // Null rather than undefined shows that the reset was written last, after the late change.
  expect(await bookmarks()).toEqual([null, null]);
});

test('if the storage never answers, the flag is cleared after a few seconds', async () => {
  // Makes the time limit on storage calls pass without real waiting.
  jest.useFakeTimers();
  jest.spyOn(keyValueStore, 'set').mockReturnValue(new Promise(() => undefined));
  await handleDataSyncResponse(answer(5), newer);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(flags()).toBe('new');
  // By now the limit has ended the wait. The error is caught and reported while the bookmarks are
  // moved, so the code that clears the flag is still reached.
  await jest.advanceTimersByTimeAsync(5_000);
  expect(flags()).toBe('');
  expect(eventNames()).toContain('AYSNC_STORE_READ_FAILED');
});
