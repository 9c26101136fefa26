import { eq, inArray, sql } from 'drizzle-orm';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { createRandom } from '@/testing/createRandom';
import { createStoredPayments, type StoredPayments } from './storedPayments';

const fail = (error: unknown) => {
  throw error;
};
const idsOf = (list: StoredPayments) => list.getView().rows.map(({ id }) => id);
/** Waits until the database has finished everything that was started before. */
const finishReads = () => database.read(async () => undefined);

const emptyTable = () =>
  database.write(async (db) => {
    await db.delete(Transaction);
  });
beforeEach(emptyTable);

test('payments are sorted by time, and payments of the same time by id', async () => {
  await database.write(async (db) => {
    await db.insert(Transaction).values([
      {
        id: 'a',
        epochTimestamp: 5,
        metadata: { purposeCode: 44, upiRequestId: {}, remarks: 'x' },
      },
      { id: 'b', epochTimestamp: 5 },
      { id: 'c', epochTimestamp: 5 },
      { id: 'old', epochTimestamp: 1, entryType: 'CREDIT' },
      { id: 'new', epochTimestamp: 9, entryType: 'CREDIT' },
      { id: 'no time' },
      { id: 'damaged time', epochTimestamp: sql`'yesterday'` },
    ]);
    await db
      .update(Transaction)
      .set({ metadata: sql`'{"purpose'` })
      .where(eq(Transaction.id, 'b'));
  });
  const list = createStoredPayments({ pageSize: 2, onFailure: fail });
  const pages = ['new c', 'new c b a', 'new c b a old', 'new c b a old'];
  for (const [index, ids] of pages.entries()) {
    list.readMore();
    list.readMore();
    await finishReads();
    expect(idsOf(list).join(' ')).toBe(ids);
    expect(list.getView().hasMoreStored).toBe(index < 2);
  }
  expect(list.getView().rows[3]).toMatchObject({ purposeCode: '44', upiRequestId: undefined });

  const condition = eq(Transaction.entryType, 'CREDIT');
  const received = createStoredPayments({ condition, pageSize: 9, onFailure: fail });
  received.readMore();
  await finishReads();
  expect(idsOf(received)).toEqual(['new', 'old']);
});

test('a new payment appears in the list without replacing the other rows', async () => {
  const write = (id: string, epochTimestamp: number) =>
    database.write(async (db) => {
      await db.insert(Transaction).values({ id, epochTimestamp });
    });
  await write('old', 1);
  const list = createStoredPayments({ pageSize: 2, onFailure: fail });
  const stop = list.follow();
  list.readMore();
  await finishReads();
  const [old] = list.getView().rows;
  await write('new', 2);
  await finishReads();
  expect(idsOf(list)).toEqual(['new', 'old']);
  expect(list.getView().rows[1]).toBe(old);
  list.put({ id: 'old', status: 'SUCCESS', epochTimestamp: 3 });
  expect(list.getView().rows[1]).toEqual({ id: 'old', status: 'SUCCESS', epochTimestamp: 1 });

  stop();
  await write('newest', 3);
  await finishReads();
  expect(idsOf(list)).toEqual(['new', 'old']);
});

test('after random writes, the rows match the table', async () => {
  for (let seed = 1; seed <= 30; seed += 1) {
    await runRandomSteps(seed).catch((error: Error) => {
      throw new Error(`Seed ${seed}: ${error.message}`, { cause: error });
    });
  }
});

async function runRandomSteps(seed: number): Promise<void> {
  await emptyTable();
  const random = createRandom(seed);
  const roll = (limit: number) => Math.floor(random() * limit);
  const list = createStoredPayments({ pageSize: 5, onFailure: fail });
  const stop = list.follow();
  let written = 0;
  const write = (timeOf: () => number) =>
    database.write(async (db) => {
      const rows = Array.from({ length: 1 + roll(12) }, () => {
        written += 1;
        return { id: `T${written}`, epochTimestamp: timeOf() };
      });
      await db.insert(Transaction).values(rows);
    });
  const some = () =>
    inArray(
      Transaction.id,
      Array.from({ length: roll(9) }, () => `T${roll(written + 1)}`),
    );

  const steps: (() => unknown)[] = [
    () => list.readMore(),
    () => list.readMore(),
    () => list.reload(),
    () => write(() => 1e9 + written),
    () => write(() => 1 + roll(1e9)),
    () =>
      database.write(async (db) => {
        await db.delete(Transaction).where(some());
      }),
    () =>
      database.write(async (db) => {
        const epochTimestamp = sql`1 + (${Transaction.epochTimestamp} * 7) % 1e9`;
        await db.update(Transaction).set({ epochTimestamp }).where(some());
      }),
  ];
  for (let count = 0; count < 30; count += 1) {
    await steps[roll(steps.length)]?.();
    if (roll(3) > 0) {
      await finishReads();
      const { rows, hasMoreStored } = list.getView();
      const stored = await storedIds();
      expect(idsOf(list)).toEqual(hasMoreStored ? stored.slice(0, rows.length) : stored);
    }
  }
  stop();
}

async function storedIds(): Promise<string[]> {
  const rows = await database.read((db) =>
    db
      .select({ id: Transaction.id })
      .from(Transaction)
      .orderBy(sql`${Transaction.epochTimestamp} DESC, ${Transaction.id} DESC`),
  );
  return rows.map(({ id }) => id);
}
