/*
 * Feeds server answers to the payee and phone number stores through `handleDataSyncResponse`, and
 * checks that memory, the tables and the recent payees in the Redux store agree. The `stores`
 * object gives the three kinds of data one interface, so the shared tests run on each. Reading at
 * once shows what memory holds, while reading after `forgetMemory` shows what the table kept, as
 * after a restart of the app. Time stands still unless a test moves `time`, so lifetimes and
 * timestamps can be checked exactly.
 */
import '@/app/features';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import {
  MobileToVpaTable,
  PayeeDetailsDynamicDataTable,
  PayeeDetailsStaticDataTable,
} from '@/db/tables';
import { logoutRoutineCleanup } from '@/entry/logout/logoutRoutineCleanup';
import { phone } from '@/native/simulated/phone';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { updateContacts } from '@/people/contacts/ContactsSlice';
import { setChance } from '@/platform/chance';
import { withoutNulls } from '@/platform/json';
import { userSignedOut } from '@/session/session';
import { createRandom } from '@/testing/createRandom';
import {
  MobileToVpaCacheMap,
  MobileToVpaDataStore,
  MobileToVpaRepository,
} from './MobileToVpaDataStore';
import { PayeeDetailsCacheMap, PayeeDetailsDataStore } from './PayeeDetailsDataStore';

type StaticAnswer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_STATIC'>;
type DynamicAnswer = DataSyncResponse<'KVUPI__PAYEE_DETAILS_DYNAMIC'>;
type PhoneAnswer = DataSyncResponse<'KVUPI__PHONE_TO_VPA'>;

const MEERA = 'meera@kavora';
const NUMBER = '9876500002';
const START = 1_000_000;

/**
 * Every kind of answer starts from these fields. The two lifetimes count in the same unit as
 * `time`, so an entry written at START passes its soft limit after START + 100 and its hard limit
 * after START + 1000.
 */
const fresh = {
  dataSyncStatus: true,
  hasDataChanged: true,
  digest: 'd1',
  softTTL: 100,
  hardTTL: 1000,
  vpa: MEERA,
};
const staticAnswer = (change: Partial<StaticAnswer> = {}): StaticAnswer => ({
  type: 'KVUPI__PAYEE_DETAILS_STATIC',
  ...fresh,
  name: 'Meera Iyer',
  ...change,
});
const dynamicAnswer = (change: Partial<DynamicAnswer> = {}): DynamicAnswer => ({
  type: 'KVUPI__PAYEE_DETAILS_DYNAMIC',
  ...fresh,
  successRate: 99,
  ...change,
});
/**
 * The number has a country code and a space here, but the stores are asked for the bare `NUMBER`.
 * The tests therefore also depend on both forms leading to the same key.
 */
const phoneAnswer = (change: Partial<PhoneAnswer> = {}): PhoneAnswer => ({
  type: 'KVUPI__PHONE_TO_VPA',
  ...fresh,
  mobile: `+91 ${NUMBER}`,
  ...change,
});

/** Gives the stores the same interface, so that the tests of their common behaviour run on each. */
const stores = {
  static: {
    answer: staticAnswer,
    table: PayeeDetailsStaticDataTable,
    read: () => PayeeDetailsDataStore.readStaticPayeeDetails(MEERA),
    // One call prepares the requests for static and dynamic details together, so the wanted one is
    // picked by its type. The result is undefined if that type needs no request.
    request: async (isNeeded: boolean) =>
      (await PayeeDetailsDataStore.prepareDataSyncRequests(MEERA, isNeeded)).find(
        ({ type }) => type === 'KVUPI__PAYEE_DETAILS_STATIC',
      ),
  },
  dynamic: {
    answer: dynamicAnswer,
    table: PayeeDetailsDynamicDataTable,
    read: () => PayeeDetailsDataStore.readDynamicPayeeDetails(MEERA),
    request: async (isNeeded: boolean) =>
      (await PayeeDetailsDataStore.prepareDataSyncRequests(MEERA, isNeeded)).find(
        ({ type }) => type === 'KVUPI__PAYEE_DETAILS_DYNAMIC',
      ),
  },
  phone: {
    answer: phoneAnswer,
    table: MobileToVpaTable,
    read: () => MobileToVpaDataStore.readVpaForMobile(NUMBER),
    request: async (isNeeded: boolean) =>
      (await MobileToVpaDataStore.mobileToVpaDataSyncRequest(NUMBER, isNeeded))[0],
  },
};
type StoreName = keyof typeof stores;
const storeNames = Object.keys(stores) as StoreName[];

let time = START;
let restore: () => void;

/**
 * Empties only the caches. The rows stay, so the next read has to go to the table.
 */
function forgetMemory(): void {
  PayeeDetailsCacheMap.resetCacheMap();
  MobileToVpaCacheMap.clearCacheMap();
}

/**
 * Row ids are dropped because entries don't have them, and nulls because an entry leaves such
 * fields undefined. What remains can be compared with an entry directly.
 */
const rowsOf = async (storeName: StoreName) => {
  const rows = await database.read((db) => db.select().from(stores[storeName].table));
  return rows.map(({ id: _id, ...row }) => withoutNulls(row));
};

const eventsNamed = (name: string) =>
  phone.events
    .filter((event) => event.service === 'NewRelicAgent' && event.name === name)
    .map(({ attributes }) => attributes);

// The tests share one database, one Redux store and the module's caches, and several expect to
// start with no rows or known payees. The cleanup must therefore finish before a test begins. The
// clock is replaced last and given back after each test.
beforeEach(async () => {
  await phone.reset();
  await logoutRoutineCleanup();
  time = START;
  restore = setChance({ now: () => time });
});
afterEach(() => restore());

describe.each(storeNames)('the store for "%s" data', (storeName) => {
  const { answer, read, request } = stores[storeName];

  // The number stays intact for the phone store, because it is the key under which the entry is
  // found again. The first read happens before the write is awaited and so checks the conversion
  // of the answer; the second checks that the stored row can be read back too.
  test('reads a damaged field as an empty one', async () => {
    const damaged = {
      name: {},
      mcc: [],
      mobile: storeName === 'phone' ? NUMBER : {},
      softTTL: '100',
    };
    const written = handleDataSyncResponse(answer({ ...damaged, bankStatus: {} } as object));
    const entry = await read();
    expect(entry).toMatchObject({ vpa: MEERA, digest: 'd1', softTTL: 0 });
    expect(Object.values(entry ?? {})).not.toContainEqual({});
    await written;
    forgetMemory();
    expect(await read()).toMatchObject({ vpa: MEERA, digest: 'd1' });
  });

  // The first answer has digest "d0" at START and the second has "d1" at START + 50, so the two
  // expected fields tell the cases apart. A confirmation moves the time but keeps "d0", even
  // though the answer itself carries "d1".
  test.each([
    ['replaces its entry with new data', {}, { digest: 'd1', lastUpdatedAt: START + 50 }],
    [
      'confirms its entry if nothing has changed',
      { hasDataChanged: false },
      { digest: 'd0', lastUpdatedAt: START + 50 },
    ],
    [
      'keeps its entry if the server has failed',
      { dataSyncStatus: false },
      { digest: 'd0', lastUpdatedAt: START },
    ],
    ['ignores an answer without a VPA', { vpa: undefined }, { digest: 'd0', lastUpdatedAt: START }],
  ])('%s', async (_, change, expected) => {
    await handleDataSyncResponse(answer({ digest: 'd0' }));
    time += 50;
    const written = handleDataSyncResponse(answer(change));
    // Memory has the change at once, and the next start finds the same in the table.
    expect(await read()).toMatchObject(expected);
    await written;
    // The expected array has a single element, so a second answer must update the row and not add
    // another one.
    expect(await rowsOf(storeName)).toEqual([expect.objectContaining(expected)]);
    forgetMemory();
    expect(await read()).toMatchObject(expected);
  });

  // Both limits are exclusive: at age 100 nothing is asked, and at 101 the request is optional. At
  // 1001 the hard lifetime of 1000 has passed, so the request becomes mandatory, but only if the
  // data is needed. The digest goes along each time.
  test('asks the server again when the lifetime of an entry has passed', async () => {
    await handleDataSyncResponse(answer());
    const asked = async (age: number, isNeeded = true) => {
      time = START + age;
      const { digest, mandatory } = (await request(isNeeded)) ?? {};
      return digest && { digest, mandatory };
    };
    expect(await asked(100)).toBeUndefined();
    expect(await asked(101)).toEqual({ digest: 'd1', mandatory: false });
    // From here on the age has to be worked out from the stored row, so the lifetimes must have
    // survived in the table.
    forgetMemory();
    expect(await asked(1001)).toEqual({ digest: 'd1', mandatory: true });
    expect(await asked(1001, false)).toEqual({ digest: 'd1', mandatory: false });
  });

  test('does not store an answer for a user who has signed out', async () => {
    const written = handleDataSyncResponse(answer());
    // The sign-out has to come before the write is awaited. After the await, the row would already
    // be stored and the test would check nothing.
    store.dispatch(userSignedOut());
    await written;
    expect(await rowsOf(storeName)).toEqual([]);
  });

  test('reports a failure of its table, and continues without the table', async () => {
    // Only the next write fails; later calls reach the real database again. Memory was changed
    // before the write, so the entry can still be read until the caches are emptied.
    jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('locked'));
    await handleDataSyncResponse(answer());
    expect(await read()).toMatchObject({ digest: 'd1' });
    forgetMemory();
    jest.spyOn(database, 'read').mockRejectedValueOnce(new Error('locked'));
    expect(await read()).toBeUndefined();
    const name = storeName === 'phone' ? 'MOBILE_TO_VPA_DB_FAILURE' : 'PAYEE_DETAILS_DB_FAILURE';
    expect(eventsNamed(name)).toEqual([
      expect.objectContaining({
        customMsg: {
          static: 'Failed to Write Entry to DB',
          dynamic: 'Failed to Write entry to DB',
          phone: 'Failed to Write DB Entry',
        }[storeName],
      }),
      expect.objectContaining({ customMsg: 'Failed to Read From DB' }),
    ]);
  });
});

// No digest is expected, as there is no entry to compare with. `toEqual` treats an undefined field
// like a missing one, so the phone request may have `mandatory` undefined, but not false.
test('requests for unknown payees are mandatory, and those for unknown numbers are not', async () => {
  expect(await PayeeDetailsDataStore.prepareDataSyncRequests(MEERA, true)).toEqual([
    { type: 'KVUPI__PAYEE_DETAILS_STATIC', paymentAddress: MEERA, mandatory: true },
    { type: 'KVUPI__PAYEE_DETAILS_DYNAMIC', paymentAddress: MEERA, mandatory: true },
  ]);
  expect(await MobileToVpaDataStore.mobileToVpaDataSyncRequest(NUMBER, true)).toEqual([
    { type: 'KVUPI__PHONE_TO_VPA', mobileNumber: NUMBER },
  ]);
});

// The status matters for one kind only: a static answer deletes even with `dataSyncStatus: false`,
// while a dynamic one must have succeeded. The last column is the number of rows that each of the
// two tables has afterwards.
test.each([
  [
    'a static answer can delete all details of a payee',
    staticAnswer({ invalidate: true, dataSyncStatus: false }),
    0,
  ],
  ['a dynamic answer can delete all details of a payee', dynamicAnswer({ invalidate: true }), 0],
  [
    'a failed dynamic answer deletes nothing',
    dynamicAnswer({ invalidate: true, dataSyncStatus: false }),
    1,
  ],
])('%s', async (_, answer, left) => {
  await handleDataSyncResponse(staticAnswer());
  await handleDataSyncResponse(dynamicAnswer());
  const writes = jest.spyOn(database, 'write');
  // `spyOn` returns the existing spy if the method already has one, so calls from before must be
  // cleared for the count to be right.
  writes.mockClear();
  await handleDataSyncResponse(answer);
  // One write for both tables means that the details of a payee disappear together, not in two
  // steps.
  expect(writes).toHaveBeenCalledTimes(left ? 0 : 1);
  expect(await rowsOf('static')).toHaveLength(left);
  expect(await rowsOf('dynamic')).toHaveLength(left);
});

// The hard lifetime is 1000, so the entry still counts at START + 1000 and no longer at START +
// 1001. The last read shows that an expired entry is held back from this caller but not deleted.
test('expired bank details are not returned if only fresh ones are wanted', async () => {
  const readFresh = () => PayeeDetailsDataStore.readDynamicPayeeDetails(MEERA, true);
  await handleDataSyncResponse(dynamicAnswer());
  time += 1000;
  expect(await readFresh()).toBeDefined();
  time += 1;
  expect(await readFresh()).toBeUndefined();
  forgetMemory();
  expect(await readFresh()).toBeUndefined();
  expect(await stores.dynamic.read()).toBeDefined();
});

test('a person who was paid becomes the newest payee and contact, if they are known', async () => {
  // Lists payees before contacts, so the times 5 and 6 in the expected result show which update
  // each line came from.
  const recent = () => {
    const { recentPayees, suggestedContacts } = store.getState().RecentPayees;
    return [...(recentPayees?.values() ?? []), ...(suggestedContacts?.values() ?? [])].map(
      ({ vpa, lastUsedAt, contactName }) => [vpa, lastUsedAt, contactName],
    );
  };
  const pay = async () => {
    await PayeeDetailsDataStore.updateLastUsedAt(MEERA, 5, 'Ma');
    await MobileToVpaDataStore.updateLastUsedAt(NUMBER, 6, 'Ma');
  };
  // Nothing is known yet, so neither update may create an entry.
  await pay();
  expect(recent()).toEqual([]);

  await Promise.all(
    [staticAnswer(), dynamicAnswer(), phoneAnswer()].map((a) => handleDataSyncResponse(a)),
  );
  // The second payment must find the payee and the number in the tables, as memory is empty.
  forgetMemory();
  await pay();
  expect(recent()).toEqual([
    [MEERA, 5, 'Ma'],
    [MEERA, 6, 'Ma'],
  ]);
  // Whole rows are compared with whole entries, so the time of the payment must have reached both
  // places.
  for (const storeName of storeNames) {
    expect(await rowsOf(storeName)).toEqual([await stores[storeName].read()]);
  }
  expect(await MobileToVpaRepository.readMobileFromVpa(MEERA)).toMatchObject({ mobile: NUMBER });
  // The name comes from the static details, not from the contact name "Ma" given with the payment.
  expect(await MobileToVpaRepository.returnRecentlyUsedContacts()).toEqual([
    { mobile: NUMBER, name: 'Meera Iyer' },
  ]);

  for (const pay of [
    () => PayeeDetailsDataStore.updateLastUsedAt(MEERA),
    () => PayeeDetailsDataStore.readStaticPayeeDetails(MEERA, true),
  ]) {
    // With empty caches, each call still has to wait for the table when the user signs out. What
    // it finds afterwards must not bring a payee back into the state that the sign-out has just
    // emptied.
    forgetMemory();
    const left = pay();
    store.dispatch(userSignedOut());
    await left;
    await database.write(async () => undefined);
    expect(recent()).toEqual([]);
  }
});

// The answers come newest first, but the maps in the state start with the oldest, so the order is
// turned round. The times are made up in steps of 1000: for three static answers, "a" gets START +
// 2000 and "c" gets START. Dynamic rows are one step later, from START + 3000 down to START +
// 1000.
test('payees from another phone are stored with the first one as the newest', async () => {
  const vpas = ['a@kavora', 'b@kavora', 'c@kavora'];
  store.dispatch(updateContacts([{ id: '1', number: '+91 98765 00001', name: 'Bo' }]));
  await PayeeDetailsDataStore.batchWritePayeeDetailsStaticForBackfill(
    vpas.map((vpa) => staticAnswer({ vpa })),
  );
  await PayeeDetailsDataStore.batchWritePayeeDetailsDynamicForBackfill(
    vpas.map((vpa) => dynamicAnswer({ vpa })),
  );
  // Index 1 gives 9876500001, which is the number of "Bo" in the phone book in another notation.
  // The other two numbers aren't in it, so they keep the name from the answer.
  await MobileToVpaDataStore.batchWriteMobileToVpaForBackfill(
    vpas.map((vpa, index) => phoneAnswer({ vpa, mobile: `987650000${index}`, name: vpa })),
  );
  const { recentPayees, suggestedContacts } = store.getState().RecentPayees;
  expect(
    [...(recentPayees?.values() ?? [])].map(({ vpa, lastUsedAt }) => [vpa, lastUsedAt]),
  ).toEqual([
    ['c@kavora', START],
    ['b@kavora', START + 1000],
    ['a@kavora', START + 2000],
  ]);
  expect([...(suggestedContacts?.values() ?? [])].map(({ contactName }) => contactName)).toEqual(
    // A name from the phone book takes precedence.
    ['c@kavora', 'Bo', 'a@kavora'],
  );
  expect((await rowsOf('dynamic')).map(({ lastUsedAt }) => lastUsedAt)).toEqual([
    START + 3000,
    START + 2000,
    START + 1000,
  ]);
  expect(MobileToVpaCacheMap.readRecentlyUsedContacts(2)?.map(({ vpa }) => vpa)).toEqual([
    'a@kavora',
    'b@kavora',
  ]);
});

test('memory and tables agree after any order of events', async () => {
  // The fixed seed makes each run draw the same numbers, so a failing round can be repeated.
  const random = createRandom(7);
  const below = (limit: number) => Math.floor(random() * limit);
  const change = () => ({
    digest: `d${below(100)}`,
    hasDataChanged: below(3) > 0,
    invalidate: below(4) === 0,
  });
  // The order matters: the draw below treats the first eight events as the common ones, and the
  // last two, which empty memory or sign out, as rare. A new event must go on the right side of
  // that border, and the 8 must change with it.
  const events: (() => Promise<unknown>)[] = [
    () => handleDataSyncResponse(staticAnswer(change())),
    () => handleDataSyncResponse(dynamicAnswer(change())),
    () => handleDataSyncResponse(phoneAnswer(change())),
    () => PayeeDetailsDataStore.updateLastUsedAt(MEERA),
    () => MobileToVpaDataStore.updateLastUsedAt(NUMBER),
    ...storeNames.map((storeName) => () => stores[storeName].read()),
    async () => forgetMemory(),
    () => logoutRoutineCleanup(),
  ];
  /** Leaves out a count that only tables keep, and a time that answers don't change there. */
  const comparable = (storeName: StoreName, entry: object) => ({
    ...entry,
    usedFrequency: 0,
    ...(storeName === 'phone' && { lastUsedAt: 0 }),
  });
  for (let round = 0; round < 150; round += 1) {
    const running: Promise<unknown>[] = [];
    // Starts two to nine events in a round without waiting for them to end. The clock moves before
    // each one, so an entry left behind by a late write shows a different time.
    for (let count = 2 + below(8); count > 0; count -= 1) {
      time += 1;
      // One draw in six chooses from all ten events and the others from the first eight, so each
      // of the last two comes up about once in sixty draws.
      const event = events[below(below(6) === 0 ? events.length : 8)];
      running.push(Promise.resolve(event?.()));
      // Lets up to eleven microtask turns pass, so that the next event begins at varying points
      // inside the work of those before it.
      for (let turns = below(12); turns > 0; turns -= 1) {
        await Promise.resolve();
      }
    }
    // Memory may be ahead of the tables while writes are running, so they are compared only after
    // everything has ended.
    await Promise.all(running);
    for (const storeName of storeNames) {
      const held = await stores[storeName].read();
      // The round and the store name are part of the compared arrays only to show up in a failure
      // message. If the store holds no entry, its table must have no row either.
      expect([
        round,
        storeName,
        ...(await rowsOf(storeName)).map((row) => comparable(storeName, row)),
      ]).toEqual([round, storeName, ...(held ? [comparable(storeName, held)] : [])]);
    }
  }
});
