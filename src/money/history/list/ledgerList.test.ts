import { setImmediate as onNextTurn } from 'node:timers';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { asyncHandleDataSyncResponses, handleDataSyncResponse } from '@/db/dataSyncWriters';
import { Transaction } from '@/db/tables';
import { deregisterRoutineCleanup } from '@/entry/logout/deregisterRoutineCleanup';
import type { DataSyncRequest, DataSyncResponse } from '@/network/wire/dataSync';
import { EventManager } from '@/platform/analytics/EventManager';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import { askBackend } from '@/serverPages/actions/askBackend';
import {
  createPaginationRequestContext,
  dataSyncRequestAction,
} from '@/serverPages/pages/fetch/ledgerRequests';
import { signedOutSession, updateSession, userSignedOut, watchForReset } from '@/session/session';
import { createRandom } from '@/testing/createRandom';
import { answerLedgerRequest } from '../../../../backend/ledger/answerLedgerRequest';
import { createLedger, type Payment } from '../../../../backend/ledger/createLedger';
import { bringOlderPayments } from '../sync/followServer';
import '../register';
import { resetLedgerBookmarks } from '../sync/ledgerBookmarks';
import { createLedgerList, type LedgerList } from './ledgerList';

jest.mock('@/serverPages/actions/askBackend', () => ({ askBackend: jest.fn() }));

const INTERVAL = 10_000;
const PAGE = 4;

beforeAll(() => store.dispatch(updateSession({ ...signedOutSession, isLoggedIn: true })));

beforeEach(async () => {
  jest.useFakeTimers({
    now: 1_800_000_000_000,
    doNotFake: ['nextTick', 'setImmediate', 'clearImmediate', 'queueMicrotask'],
  });
  // With small pages, the list reaches the end of a page often.
  const settings = { dbPaginationLimit: PAGE - 1, fetchLimit: 6 };
  store.dispatch(
    updateConfigStore({ transaction_ledger_config: remoteValue(JSON.stringify(settings)) }),
  );
});

/** Waits until everything is done that needs no time to pass. */
async function finishWork(): Promise<void> {
  for (let turn = 0; turn < 6; turn += 1) {
    await new Promise((resolve) => onNextTurn(resolve));
  }
}

async function pass(milliseconds: number): Promise<void> {
  await finishWork();
  await jest.advanceTimersByTimeAsync(milliseconds);
  await finishWork();
}

/** Creates a new user with this many payments at the server and none on the phone. */
async function createUser(count: number) {
  store.dispatch(userSignedOut());
  await deregisterRoutineCleanup();
  let ids = 0;
  const ledger = createLedger({ newTransactionId: () => `KV${(ids += 1)}` });
  const pay = () => ledger.add({ status: 'SUCCESS', paymentSource: ids % 20 === 9 ? 'BILLS' : '' });
  for (let index = 0; index < count; index += 1) {
    ledger.addBefore({ status: 'SUCCESS', epochTimestamp: Date.now() - 1000 * (index >> 1) - 1 });
  }

  const server = { ...working, calls: [] as DataSyncRequest[] };
  function answer(request: DataSyncRequest): DataSyncResponse {
    const { toTimestampMilli, ...unbound } = request as LedgerRequest;
    const bounds = server.isRepeating ? {} : { toTimestampMilli };
    const page = answerLedgerRequest(ledger, { ...unbound, ...bounds });
    return {
      type: 'KVUPI__TRANSACTION',
      txnDetailsData: server.isDamaged ? [...page.txnDetailsData, damaged] : page.txnDetailsData,
      hasMoreData: server.isRepeating || page.hasMoreData,
    };
  }

  jest.mocked(askBackend).mockImplementation(async (_action, _options, requests = []) => {
    const hasUserLeft = watchForReset();
    const { delay, isFailing } = server;
    server.calls.push(...requests);
    const dataSyncResponses = requests.map(answer);
    await new Promise((resolve) => setTimeout(resolve, delay));
    if (isFailing) {
      return { error: { status: 'FETCH_ERROR', error: 'lost' } };
    }
    if (!hasUserLeft()) {
      void asyncHandleDataSyncResponses(dataSyncResponses, requests);
    }
    return { data: { RESPONSE: { actionSuccess: true, dataSyncResponses } } };
  });
  return { ledger, pay, server };
}

type LedgerRequest = DataSyncRequest<'KVUPI__TRANSACTION'>;

const working = { delay: 50, isFailing: false, isRepeating: false, isDamaged: false };
const damaged = { transactionId: 'damaged' };

const countStored = () => database.read((db) => db.$count(Transaction));

const idsOf = (list: LedgerList) => list.getView().rows.map(({ id }) => id);

/**
 * Returns and forgets the requests since the last call: "ASC" for newer payments, "DESC" for older
 * ones and "OPEN" for the state of open ones.
 */
function takeCalls(server: { calls: DataSyncRequest[] }): string {
  const kinds = server.calls.map((call) => ('orderBy' in call && call.orderBy) || 'OPEN');
  server.calls = [];
  return kinds.join(' ');
}

test('on a new phone one request loads the first page, and older ones load at the end of the list', async () => {
  const events = jest.spyOn(EventManager, 'triggerGenericClientEvent');
  const { ledger, server } = await createUser(20);
  const list = createLedgerList();
  const stop = list.follow(true);
  await pass(20);
  expect(takeCalls(server)).toBe('ASC');
  expect(list.getView()).toMatchObject({ rows: [], hasMoreAtServer: true, isEmpty: false });
  await pass(200);
  expect(idsOf(list)).toHaveLength(PAGE);
  expect(takeCalls(server)).toBe('');

  list.setInView('END');
  await pass(20);
  expect(takeCalls(server)).toBe('DESC');
  list.setInView(list.getView().rows[0]);
  await pass(200);
  expect(takeCalls(server)).toBe('');
  list.setInView('END');
  await pass(1000);
  expect(idsOf(list)).toHaveLength(ledger.list().length);
  expect(list.getView().hasMoreAtServer).toBe(false);
  stop();

  const names = new Set(events.mock.calls.map(([{ eventName }]) => eventName));
  expect([...names].filter((name) => !/^(DB|ASYNC)_/.test(name))).toEqual([
    'TXN_INITAL_FETCH',
    'RN_FRESH_API_CALL_TXN',
    'RN_INITIAL_DB_READ_EVENT',
    'END_REACH_TRIGGERED',
    'LOAD_TXN_TRIGGERED',
    'APP_OLD_API_CALL_TXN',
    'TXN_SUBSCRIPTION_EVENT',
  ]);
});

test('a user who comes back after many payments sees the newest one at once', async () => {
  const { pay, server } = await createUser(20);
  const list = createLedgerList();
  let stop = list.follow(true);
  await pass(100);
  stop();
  for (let count = 0; count < 20; count += 1) {
    await pass(1000);
    pay();
  }
  takeCalls(server);
  stop = list.follow(true);
  await pass(1000);
  expect(list.getView().rows[0]).toMatchObject({ id: 'KV40' });
  expect(takeCalls(server)).toBe('ASC ASC ASC ASC');
  stop();
});

test('a server in trouble is asked once in each interval, until the list is complete', async () => {
  const { ledger, server } = await createUser(20);
  const list = createLedgerList();
  const stop = list.follow(true);
  list.setInView('END');
  await pass(80);
  server.isFailing = true;
  takeCalls(server);
  await pass(2.5 * INTERVAL);
  expect(takeCalls(server)).toBe('DESC ASC DESC ASC DESC');
  expect(list.getView().hasMoreAtServer).toBe(true);
  server.isFailing = false;
  server.isRepeating = true;
  await pass(INTERVAL);
  takeCalls(server);
  await pass(2 * INTERVAL);
  expect(takeCalls(server)).toBe('ASC DESC ASC DESC');
  server.isRepeating = false;
  await pass(INTERVAL);
  expect(idsOf(list)).toHaveLength(ledger.list().length);
  expect(list.getView().hasMoreAtServer).toBe(false);

  ledger.addBefore({ status: 'SUCCESS', epochTimestamp: 5 });
  list.reload();
  await pass(1000);
  expect(list.getView().rows.at(-1)).toMatchObject({ epochTimestamp: 5 });
  stop();
});

test('the list doesn’t wait for a native sync whose request is stuck', async () => {
  const { ledger, server } = await createUser(20);
  const list = createLedgerList();
  const stop = list.follow(true);
  await pass(100);
  server.delay = 50_000;
  void bringOlderPayments(6);
  await pass(100);
  server.delay = 50;
  list.setInView('END');
  await pass(1000);
  expect(idsOf(list)).toHaveLength(ledger.list().length);
  stop();
  await pass(50_000);
});

test('a search without a match fetches older payments until the server has no more', async () => {
  const { ledger, server } = await createUser(40);
  const list = createLedgerList();
  let stop = list.follow(true);
  await pass(100);
  takeCalls(server);
  server.isFailing = true;
  const nothing = { rows: [], hasMoreStored: false };
  // Typing the next letter starts another search.
  list.setInView(undefined, nothing);
  list.setInView(undefined, { ...nothing });
  expect(list.getView().canFindMore).toBe(true);
  await pass(5000);
  expect(takeCalls(server)).toBe('DESC');
  expect(list.getView().canFindMore).toBe(false);
  stop();
  await pass(2 * INTERVAL);
  expect(takeCalls(server)).toBe('');

  server.isFailing = false;
  stop = list.follow(true);
  await pass(10);
  // The user opens another page, such as a receipt, and comes back.
  stop();
  stop = list.follow(true);
  expect(list.getView().canFindMore).toBe(true);
  await pass(INTERVAL - 1);
  const bounds = (server.calls as LedgerRequest[]).flatMap((call) => call.toTimestampMilli ?? []);
  expect(bounds).toEqual([...new Set(bounds)].toSorted((one, other) => other - one));
  expect(await countStored()).toBe(ledger.list().length);
  expect(list.getView().canFindMore).toBe(false);
  stop();
});

test('a search starts with the loader, even if an earlier request has failed', async () => {
  const { server } = await createUser(40);
  const list = createLedgerList();
  const stop = list.follow(true);
  await pass(100);
  server.isFailing = true;
  list.setInView('END');
  await pass(1000);
  list.setInView(list.getView().rows[0]);
  await pass(2 * INTERVAL);
  server.isFailing = false;
  list.setInView(undefined, { rows: [], hasMoreStored: false });
  expect(list.getView().canFindMore).toBe(true);
  stop();
});

test('the server is not asked while offline or out of view, nor about open payments if there are none', async () => {
  const { ledger, server } = await createUser(0);
  const list = createLedgerList();
  let stop = list.follow(false);
  await pass(2 * INTERVAL);
  expect(takeCalls(server)).toBe('');
  expect(list.getView().isEmpty).toBe(false);
  stop();

  stop = list.follow(true);
  await pass(100);
  expect(takeCalls(server)).toBe('ASC');
  expect(list.getView().isEmpty).toBe(true);
  const { transactionId } = ledger.add({ status: 'PENDING' });
  await pass(INTERVAL);
  expect(list.getView()).toMatchObject({ isEmpty: false, rows: [{ status: 'PENDING' }] });
  ledger.settle(transactionId);
  takeCalls(server);
  await pass(INTERVAL);
  expect(takeCalls(server)).toBe('OPEN ASC');
  await pass(INTERVAL);
  expect(takeCalls(server)).toBe('ASC');
  stop();
  await pass(2 * INTERVAL);
  expect(takeCalls(server)).toBe('');
});

test('the list of recharges counts as empty until one turns up among older payments', async () => {
  const { ledger, server } = await createUser(20);
  ledger.addBefore({ status: 'SUCCESS', epochTimestamp: 5, paymentSource: 'BILLS' });
  const list = createLedgerList('BILLS');
  const stop = list.follow(true);
  await pass(70);
  server.delay = 500;
  expect(list.getView()).toMatchObject({ isEmpty: true, hasMoreAtServer: true });
  await pass(2000);
  expect(list.getView()).toMatchObject({ isEmpty: false, rows: [{ epochTimestamp: 5 }] });
  stop();
});

test('an answer for a user who has left does not reach the list', async () => {
  const { server } = await createUser(0);
  server.delay = 5000;
  const list = createLedgerList();
  const stop = list.follow(true);
  await pass(100);
  store.dispatch(userSignedOut());
  await pass(6000);
  expect(list.getView()).toMatchObject({ rows: [], isEmpty: false });
  stop();
});

const { RUNS = 50, SEED = 1 } = process.env;

/** To test 5000 other sequences: `SEED=7 RUNS=5000 jest src/money/history/list/ledgerList`. */
test('after random events, the list still contains every payment', async () => {
  for (let seed = Number(SEED); seed < Number(SEED) + Number(RUNS); seed += 1) {
    const path: string[] = [];
    await runRandomSteps(seed, path).catch((error: Error) => {
      throw new Error(`Seed ${seed}: ${path.join(', ')}\n${error.message}`, { cause: error });
    });
  }
}, 3_600_000);

async function runRandomSteps(seed: number, path: string[]): Promise<void> {
  const random = createRandom(seed);
  const roll = (limit: number) => Math.floor(random() * limit);
  const { ledger, pay, server } = await createUser(roll(60));
  // Both screens may be open, one above the other.
  const screens = [undefined, 'BILLS'].map((source) => {
    const list = createLedgerList(source);
    return { source, list, leave: list.follow(true) };
  });
  const anyScreen = () => screens[roll(screens.length)]!;

  const steps: Record<string, () => unknown> = {
    'payments come': () => Array.from({ length: 1 + roll(15) }, pay),
    'end in view': () => anyScreen().list.setInView('END'),
    'row in view': () => {
      const { list } = anyScreen();
      const { rows } = list.getView();
      list.setInView(rows[roll(rows.length)]);
    },
    'a search finds nothing': () => {
      const since = roll(2) * (Date.now() - roll(60_000));
      anyScreen().list.setInView(undefined, { rows: [], hasMoreStored: false, since });
    },
    'reads more': () => anyScreen().list.readMore(),
    reload: () => anyScreen().list.reload(),
    'single payments are stored': () => {
      const txnDetailsData = ledger.list().filter(() => roll(20) === 0);
      return handleDataSyncResponse({ type: 'KVUPI__TRANSACTION', txnDetailsData });
    },
    'another list asks for older ones': async () => {
      const bookmarks = await retrieveTxnLedgerSyncConfig();
      const requests = createPaginationRequestContext(bookmarks?.oldTransactionsSyncTime, 6);
      void askBackend(dataSyncRequestAction, undefined, requests);
    },
    'native sync': () => void bringOlderPayments(1 + roll(9)).catch(() => undefined),
    'bookmarks are reset': resetLedgerBookmarks,
    'ledger is emptied': deregisterRoutineCleanup,
    'signed out and in': () => {
      store.dispatch(userSignedOut());
      return deregisterRoutineCleanup();
    },
    'server fails': () => (server.isFailing = true),
    'server repeats itself': () => (server.isRepeating = true),
    'server adds damaged payments': () => (server.isDamaged = true),
    'server works': () => Object.assign(server, working),
    slow: () => (server.delay = roll(15_000)),
    fast: () => (server.delay = 50),
    leaves: () => anyScreen().leave(),
    'comes back': () => {
      const screen = anyScreen();
      screen.leave();
      screen.leave = screen.list.follow(roll(4) > 0);
    },
  };
  const names = Object.keys(steps);
  for (let count = 0; count < 25; count += 1) {
    const name = names[roll(names.length)] ?? '';
    path.push(name);
    await steps[name]?.();
    if (roll(2) === 0) {
      const time = roll(3) === 0 ? roll(12_000) : roll(100);
      path.push(`${time} ms`);
      await pass(time);
    }
  }

  Object.assign(server, working);
  for (const { source, list, leave } of screens) {
    leave();
    const stop = list.follow(true);
    list.setInView('END');
    const wanted = ledger.list().filter((payment) => !source || payment.paymentSource === source);
    const ids = wanted.toSorted(newestFirst).map(({ transactionId }) => transactionId);
    // Each interval brings only a few newer payments.
    for (let left = 4 + ledger.list().length / 6; left > 0 && !isAtEnd(list, ids); left -= 1) {
      await pass(INTERVAL);
    }
    expect(idsOf(list)).toEqual(ids);
    expect(list.getView()).toMatchObject({
      hasMoreStored: false,
      hasMoreAtServer: false,
      isEmpty: ids.length === 0,
    });
    stop();
  }
  // A native sync may still wait for the answer to a slow request.
  await pass(2 * INTERVAL);
  server.calls = [];
  await pass(3 * INTERVAL);
  expect(server.calls).toEqual([]);
}

function isAtEnd(list: LedgerList, ids: readonly string[]): boolean {
  const { rows, hasMoreStored, hasMoreAtServer } = list.getView();
  return rows.length === ids.length && !hasMoreStored && !hasMoreAtServer;
}

function newestFirst(one: Payment, other: Payment): number {
  return (
    other.epochTimestamp - one.epochTimestamp || (one.transactionId < other.transactionId ? 1 : -1)
  );
}
