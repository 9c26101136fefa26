/*
 * Checks that the bank accounts in memory and in their two tables agree after answers, failed
 * writes, clears and logouts. Answers go through handleDataSyncResponse, and results are read by
 * two routes: straight from a table, and through the store, which prefers its memory. The clock
 * stands still unless a test moves it, so times are exact. The caches outlive a test, so each one
 * starts with a sign-out and a clean-up.
 */
import '@/app/features';
import { store } from '@/app/store';
import { database } from '@/db/database';
import { handleDataSyncResponse } from '@/db/dataSyncWriters';
import { PayerAccountsStaticDataTable } from '@/db/tables';
import { logoutRoutineCleanup } from '@/entry/logout/logoutRoutineCleanup';
import { phone } from '@/native/simulated/phone';
import { setChance } from '@/platform/chance';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { userSignedOut } from '@/session/session';
import { createRandom } from '@/testing/createRandom';
import type { AccountEntry } from './mergeAccounts';
import { PayerAccountRepository } from './PayerAccountRepository';
import {
  dataSyncRequestHandler,
  PayerAccountCacheMap,
  PayerAccountsDataStore,
} from './PayerAccountsDataStore';

/**
 * read may load the table and gives undefined if there are no accounts, while inMemory shows just
 * what the cache holds at that moment.
 */
const halves = {
  STATIC: {
    type: 'KVUPI__PAYER_ACCOUNT_STATIC',
    read: PayerAccountsDataStore.readStaticPayerAccounts,
    inMemory: PayerAccountCacheMap.payerAccountStaticCacheMap.readAll,
  },
  DYNAMIC: {
    type: 'KVUPI__PAYER_ACCOUNT_DYNAMIC',
    read: PayerAccountsDataStore.readDynamicPayerAccounts,
    inMemory: PayerAccountCacheMap.payerAccountDynamicCacheMap.readAll,
  },
} as const;
type Half = keyof typeof halves;
const bothHalves = ['STATIC', 'DYNAMIC'] as const;
const types = bothHalves.map((half) => halves[half].type);

let time = 0;
let restoreChance: () => void;
beforeEach(async () => {
  time = 1000;
  // The function reads the variable at each call, so changing time moves the clock.
  restoreChance = setChance({ now: () => time });
  await phone.reset();
  store.dispatch(userSignedOut());
  await logoutRoutineCleanup();
});
afterEach(() => restoreChance());

/**
 * Age counts from the moment of the answer. Stored at 1000 with these limits, an account is still
 * fresh at 1010, stale at 1011 and mandatory to renew at 1101.
 */
const account = (bankAccountUniqueId: string, digest = 'a', softTTL = 10) => ({
  bankAccountUniqueId,
  digest,
  dataSyncStatus: true,
  softTTL,
  hardTTL: 100,
});
const answer = (half: Half, bankAccounts: ReturnType<typeof account>[]) =>
  handleDataSyncResponse({ type: halves[half].type, bankAccounts });
const stored = (half: Half) => database.read<AccountEntry[]>(PayerAccountRepository[half].readAll);
const idsOf = (accounts: readonly { bankAccountUniqueId: string }[] = []) =>
  accounts.map(({ bankAccountUniqueId }) => bankAccountUniqueId);
const reports = (name: string) =>
  phone.events
    .filter((event) => event.service === 'NewRelicAgent' && event.name === name)
    .map(({ attributes }) => attributes);

test.each(bothHalves)('damaged fields don’t affect other accounts (%s)', async (half) => {
  const damaged = { bankName: {}, cardId: [], successRate: {}, disableReason: [] };
  const nameless = { ...account('B3'), bankAccountUniqueId: {} } as never;
  await answer(half, [account('B3')]);
  await answer(half, [{ ...account('B1'), ...(damaged as object) }, nameless, account('B2')]);
  // B1 is kept in spite of its damaged fields, and the entry without a usable id is left out. B3
  // stays, although no readable entry of the second answer names it.
  expect(idsOf(await stored(half))).toEqual(['B3', 'B1', 'B2']);
  expect(await halves[half].read()).toEqual(await stored(half));
});

test('missing fields get usual values, both in memory and in the table', async () => {
  // B2 is expected nowhere below, because its dataSyncStatus is false.
  const bankAccounts = [
    { bankAccountUniqueId: 'B1', digest: 'a', dataSyncStatus: true },
    { bankAccountUniqueId: 'B2', digest: 'a', dataSyncStatus: false },
    { bankAccountUniqueId: '', digest: 'a', dataSyncStatus: true },
  ];
  const common = {
    bankAccountUniqueId: 'B1',
    digest: 'a',
    softTTL: 0,
    hardTTL: 0,
    lastUpdatedAt: 1000,
  };
  const lasting = {
    ...common,
    bankName: '',
    bankCode: '',
    bankAccountType: 'SAVINGS',
    maskedAccountNumber: '',
    upiPinLength: 6,
    merchantDefault: false,
  };
  const changing = {
    ...common,
    enabled: false,
    disableReason: 'Dormant',
    linked: true,
    primary: false,
    upiPinSet: true,
    successRate: 100,
    bankStatus: 'UP',
    lastUsedAt: 1000,
  };
  const dynamicItems = bankAccounts.map((item) => ({
    ...item,
    enabled: false,
    disableReason: 'Dormant',
  }));
  expect(
    PayerAccountsDataStore.getTransformedDataForStaticDataSyncResponse({ bankAccounts }),
  ).toEqual([lasting]);
  await handleDataSyncResponse({ type: types[0]!, bankAccounts });
  await handleDataSyncResponse({
    type: 'KVUPI__PAYER_ACCOUNT_DYNAMIC',
    bankAccounts: dynamicItems,
  });
  const held = { staticData: [lasting], dynamicData: [changing] };
  expect(await PayerAccountsDataStore.readPayerAccountsCombinedData()).toEqual(held);
  // The read above can be served from memory. After this reset, the same entries have to come out
  // of the rows.
  PayerAccountCacheMap.resetCacheMap();
  expect(await PayerAccountsDataStore.readPayerAccountsCombinedData()).toEqual(held);
});

test('the next answer removes duplicate rows of older versions, and no account is lost', async () => {
  await answer('STATIC', [account('B1'), account('B2')]);
  // Inserted past the store, so memory doesn't know this row. The next write reads three rows with
  // two ids, reports 3 - 2 = 1 duplicate and replaces the whole table.
  await database.write(async (db) => {
    await db.insert(PayerAccountsStaticDataTable).values({ bankAccountUniqueId: 'B1' });
  });
  await answer('STATIC', [account('B1'), account('B2')]);
  expect(idsOf(await stored('STATIC'))).toEqual(['B1', 'B2']);
  expect(idsOf(halves.STATIC.inMemory())).toEqual(['B1', 'B2']);
  expect(reports('DB_DUPLICATE_ENTRIES')).toMatchObject([
    { dbName: 'payerAccountsStaticDataTable', duplicateCount: 1 },
  ]);
});

test('the server is asked for accounts that are stale or missing', async () => {
  const digests = (...ids: string[]) =>
    ids.map((bankAccountUniqueId) => ({ bankAccountUniqueId, digest: 'a' }));
  const [lasting, changing] = types;
  const asked = () => makeUpcall('prepareDataSyncRequests', ['KVUPI__TRANSACTION', ...types]);
  // Nothing is stored yet, so the requests are mandatory and name no accounts.
  expect(await asked()).toEqual([
    { type: lasting, mandatory: true },
    { type: changing, mandatory: true },
  ]);

  await Promise.all(
    bothHalves.map((half) => answer(half, [account('B1'), account('B2', 'a', 50), account('B3')])),
  );
  time += 10;
  expect(await asked()).toEqual([]);
  // Age 11 is past the soft limit of B1 and B3, but not past the 50 of B2. One stale account makes
  // the static request name all three, while the dynamic one names just the stale two.
  time += 1;
  expect(await asked()).toEqual([
    { type: lasting, bankAccounts: digests('B1', 'B2', 'B3'), mandatory: false },
    { type: changing, bankAccounts: digests('B1', 'B3'), mandatory: false },
  ]);
  time += 90;
  expect(await asked()).toMatchObject([{ mandatory: true }, { mandatory: true }]);
  expect(await dataSyncRequestHandler(types, true)).toEqual([
    { type: lasting },
    { type: changing },
  ]);

  const counts = (name: string) => reports(name).map((event) => event?.numBankAccounts);
  // In turn: nothing stored, B1 and B3 stale, then all three stale. The forced call adds no
  // number, because it returns before the report.
  expect(counts('PAYER_ACCOUNTS_DYNAMIC_DATA_SYNC_INIT')).toEqual([0, 2, 3]);
  expect(counts('PAYER_ACCOUNTS_DYNAMIC_DATA_SYNC_NO_STALE')).toEqual([0]);
});

test('an answer that can’t be stored changes nothing, and the next one is stored', async () => {
  const { STATIC } = PayerAccountRepository;
  await answer('STATIC', [account('B1'), account('B2')]);
  await answer('DYNAMIC', [account('B1'), account('B2')]);
  // readAll fails before memory changes, but replaceAll fails when memory already holds B2 and B3.
  // The old accounts come back in that case because a failed write empties the caches and the next
  // read loads the tables.
  for (const step of ['readAll', 'replaceAll'] as const) {
    const failing = jest.spyOn(STATIC, step).mockRejectedValueOnce(new Error('disk full'));
    await expect(answer('STATIC', [account('B2', 'b'), account('B3')])).rejects.toThrow(
      'disk full',
    );
    failing.mockRestore();
    // A static answer without B1 also takes B1 out of the dynamic memory, so both halves have to
    // recover.
    for (const half of bothHalves) {
      expect(idsOf(await stored(half))).toEqual(['B1', 'B2']);
      expect(await halves[half].read()).toEqual(await stored(half));
    }
  }
  expect(reports('PAYER_ACCOUNTS_DB_FAILURE')).toHaveLength(2);
  await answer('STATIC', [account('B2', 'b'), account('B3')]);
  expect(idsOf(await stored('STATIC'))).toEqual(['B2', 'B3']);
  expect(halves.STATIC.inMemory()).toEqual(await stored('STATIC'));
});

test('an answer for a user who has signed out is dropped', async () => {
  // Not awaited, so the sign-out comes while the answer is still being handled. The promise must
  // resolve all the same.
  const late = answer('STATIC', [account('B1')]);
  store.dispatch(userSignedOut());
  await late;
  expect(await stored('STATIC')).toEqual([]);
  expect(halves.STATIC.inMemory()).toEqual([]);
});

// Steps start without waiting for earlier ones, so they overlap. The seed makes a failing round
// repeatable, as long as the number and order of the rolls stay the same.
test('memory and tables agree, in whatever order reads, answers, clears and logouts come', async () => {
  for (let seed = 1; seed <= 60; seed += 1) {
    await logoutRoutineCleanup();
    const random = createRandom(seed);
    const roll = (sides: number) => Math.floor(random() * sides);
    // The ids that each table must end up with, set when a step starts: the latest call wins.
    const expected: Record<Half, string[]> = { STATIC: [], DYNAMIC: [] };
    // An account that a static answer lacks leaves memory, but its dynamic row stays until the next
    // dynamic answer. Until then, the two may differ.
    const dropped = new Set<string>();
    const work: unknown[] = [];

    const steps = {
      read: (half: Half) => halves[half].read(),
      answer: (half: Half) => {
        const ids = ['B1', 'B2', 'B3'].filter(() => roll(3) > 0);
        expected[half] = ids;
        if (half === 'DYNAMIC') {
          dropped.clear();
        } else {
          // A later static answer that names the id again doesn't bring its dynamic entry back to
          // memory, so the id stays in the set.
          ['B1', 'B2', 'B3'].filter((id) => !ids.includes(id)).forEach((id) => dropped.add(id));
        }
        return answer(
          half,
          ids.map((id) => account(id, `${roll(3)}`)),
        );
      },
      clear: (half: Half) => {
        expected[half] = [];
        const cleared = makeUpcall('clearPayerAccounts', half);
        // Checked before the clear is awaited: memory has to be empty at once, whatever the table
        // still holds.
        expect(halves[half].inMemory()).toEqual([]);
        return cleared;
      },
    };
    for (let step = 0; step < 12; step += 1) {
      const kind = (['read', 'read', 'answer', 'answer', 'clear'] as const)[roll(5)]!;
      work.push(steps[kind](bothHalves[roll(2)]!));
      if (roll(12) === 0) {
        await logoutRoutineCleanup();
        expected.STATIC = [];
        expected.DYNAMIC = [];
      }
      // Lets 0 to 29 microtask turns pass, so the next step meets the running work at varying
      // points.
      for (let turns = roll(30); turns > 0; turns -= 1) {
        await Promise.resolve();
      }
    }
    await Promise.all(work);

    for (const half of bothHalves) {
      const isComparable = ({ bankAccountUniqueId }: AccountEntry) =>
        half === 'STATIC' || !dropped.has(bankAccountUniqueId);
      const table = await stored(half);
      const memory: AccountEntry[] = (await halves[half].read()) ?? [];
      // Sorted, because row order can depend on earlier answers. The seed and the half are
      // included so that a failure message tells which round broke.
      expect([seed, half, ...idsOf(table).toSorted()]).toEqual([seed, half, ...expected[half]]);
      expect(memory.filter(isComparable)).toEqual(table.filter(isComparable));
    }
  }
});
