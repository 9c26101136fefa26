/*
 * Tests the database on SQLite files in a temporary folder: upgrades, damaged files, openings that
 * fail or hang, and the turns of reads, writes and live queries. Each test gets a new path, a
 * direct connection to prepare and inspect the file, and a database over the same path. The
 * helpers look up the current database when they are called, so a test that assigns another one
 * also redirects them. Operations run in the order in which they were asked for, so awaiting one
 * more read often serves to let a live query finish first.
 */
import { asc, eq, sql } from 'drizzle-orm';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { errorText } from '@/platform/json';
import { upcalls } from '@/platform/upcalls/upcalls';
import { openSqlite } from '@/testing/openNodeSqlite';
import { createDatabase, type Database } from './database';
import { openStore } from './openStore';
import type { RunSql } from './sqliteFile';
import {
  ContactTable,
  MobileToVpaTable,
  Page,
  PayerAccountsDynamicDataTable,
  Transaction,
  toContact,
} from './tables';
import { upgradeSteps } from './upgradeSteps';

let folder: string;
let path: string;
/**
 * A direct connection to the file at `path`, which takes no turns and starts no upgrade.
 */
let run: RunSql;
let database: Database;

/**
 * Really removes the file, while the mock's call count shows whether a file was replaced.
 */
const deleteFile = jest.fn(async () => rmSync(path));
/**
 * `path` is looked up when the store opens, not when this is called, so a database that is still
 * unopened follows a change of `path`.
 */
const openFile = () => createDatabase(async () => openStore(await openSqlite(path)), deleteFile);

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'database-'));
  path = join(folder, 'payments.db');
  run = await openSqlite(path);
  // This must not open the file yet, because the upgrade tests first fill it with an old layout
  // through `run`.
  database = openFile();
});
afterEach(() => rmSync(folder, { recursive: true }));

const amounts = () =>
  database.read((db) =>
    db.select({ id: Transaction.id, amount: Transaction.amount }).from(Transaction),
  );
const add = (id: string, amount: number) =>
  database.write(async (db) => {
    await db.insert(Transaction).values({ id, amount });
  });

describe('layout', () => {
  /** Table and column names, without the order of the columns. */
  async function columns(): Promise<string[]> {
    const rows =
      await run(`SELECT m.name || '.' || c.name FROM sqlite_master m, pragma_table_info(m.name) c
      WHERE m.type = 'table' ORDER BY 1`);
    return rows.map(([name]) => String(name));
  }

  // Builds a file as each older version would have left it, then lets the first read upgrade it.
  // Rows must survive, and the layout must end up equal to that of a new file.
  test.each([1, 2, 3, 4, 5, 6, 7, 8, 9])(
    'version %i is upgraded to version 10',
    async (version) => {
      // This table has no `query_params` or `dirty`. The row is still expected to come back with
      // null and false for them after the upgrade.
      await run(`CREATE TABLE page (id text PRIMARY KEY, updated_at, url, request_context, soft_ttl,
      hard_ttl, back_ttl, data)`);
      await run('CREATE TABLE contact (id text PRIMARY KEY, name)');
      await run(`INSERT INTO page VALUES ('p', 5, '/old', NULL, 1, 2, NULL, '{"slots":[]}')`);
      await run(`INSERT INTO contact VALUES ('c', 'Asha')`);
      for (const { to, statements } of upgradeSteps) {
        // For version 3, a step with `to` 3 runs here, while one with `to` 4 is left to the
        // upgrade under test.
        for (const statement of to <= version ? statements : []) {
          await run(statement);
        }
      }
      // The steps up to version 5 provide this table, and those up to 6 the transaction table. For
      // an older file the upgrade has to create them, so they are expected to exist but be empty.
      if (version >= 5) {
        await run(`INSERT INTO mobileToVpaTable (id, mobile) VALUES ('m', '98')`);
      }
      if (version >= 6) {
        await run(`INSERT INTO "transaction" (id, amount) VALUES ('t', 7)`);
      }
      // Marks the file as this old version. The same number must read 10 after the upgrade.
      await run(`PRAGMA user_version = ${version}`);

      const pages = await database.read((db) => db.select().from(Page));
      expect(pages).toEqual([
        {
          id: 'p',
          updatedAt: 5,
          url: '/old',
          requestContext: null,
          queryParams: null,
          softTtl: 1,
          hardTtl: 2,
          backTtl: null,
          data: { slots: [] },
          dirty: false,
        },
      ]);
      expect(await database.read((db) => db.$count(MobileToVpaTable))).toBe(version >= 5 ? 1 : 0);
      expect(await amounts()).toEqual(version >= 6 ? [{ id: 't', amount: 7 }] : []);
      // The old contact isn't carried over: its row was inserted above, yet the upgraded table is
      // empty.
      expect(await database.read((db) => db.$count(ContactTable))).toBe(0);
      expect(await run('PRAGMA user_version')).toEqual([[10]]);

      const upgraded = await columns();
      path = join(folder, 'new.db');
      run = await openSqlite(path);
      // The count itself doesn't matter; the read makes the database open the new file and create
      // its tables.
      await openFile().read((db) => db.$count(Page));
      expect(upgraded).toEqual(await columns());
      // Without a fixed number, two equally incomplete layouts would pass the comparison. It has
      // to be adjusted when a column is added or removed.
      expect(upgraded).toHaveLength(102);
    },
  );

  test('a reopened file keeps its rows', async () => {
    await add('t', 1);
    database = openFile();
    expect(await amounts()).toEqual([{ id: 't', amount: 1 }]);
  });

  test('when an upgrade fails, the file stays as it was and each operation rejects', async () => {
    // The file claims version 8 but has only this table, so the upgrade fails on a table that
    // should already exist.
    await run('CREATE TABLE page (id text PRIMARY KEY)');
    await run('PRAGMA user_version = 8');
    const log = jest.spyOn(console, 'log').mockImplementation();
    const onError = jest.fn();

    database.liveQuery((db) => db.select().from(Page), jest.fn(), onError);
    await expect(amounts()).rejects.toThrow('payerAccountsStaticDataTable');
    await expect(add('t', 1)).rejects.toThrow('payerAccountsStaticDataTable');
    // The read and the write that fail afterwards don't make the live query report its error
    // again.
    expect(onError).toHaveBeenCalledTimes(1);
    expect(log).toHaveBeenCalledWith('DB Setup Failed');
    expect(await run('PRAGMA user_version')).toEqual([[8]]);
    log.mockRestore();
  });
});

describe('a damaged file', () => {
  /** Has to be called for a new file, because the bookmarks say which payments the file contains. */
  const resetBookmarks = jest.fn(async () => undefined);
  // The body of a describe block runs while tests are collected, so this is registered for the
  // tests of the whole file. That is why the counts are cleared before each test here.
  upcalls.register('resetLedgerBookmarks', resetBookmarks);
  beforeEach(() => {
    deleteFile.mockClear();
    resetBookmarks.mockClear();
  });

  test('is replaced before its first use', async () => {
    // These 2300 bytes don't begin with the header of an SQLite file, so the damage shows as soon
    // as the file is used.
    writeFileSync(path, 'This is not a database.'.repeat(100));
    expect(await amounts()).toEqual([]);
    await add('t', 1);
    expect(await amounts()).toEqual([{ id: 't', amount: 1 }]);
    expect(resetBookmarks).toHaveBeenCalledTimes(1);
  });

  test('is replaced when a query finds the damage, and live queries go on', async () => {
    for (let index = 0; index < 100; index += 1) {
      await add(`t${index}`, index);
    }
    // Finds where the table's own tree begins, so that only that page is overwritten and the
    // header, the schema and the indexes stay readable.
    const [row] = await run(`SELECT rootpage, page_size FROM sqlite_master, pragma_page_size
      WHERE name = 'transaction'`);
    const [page, size] = row as [number, number];
    // SQLite counts pages from 1. With a size of 4096, page 5 covers the bytes from 16384 up to,
    // but not including, 20480.
    writeFileSync(path, readFileSync(path).fill(1, size * (page - 1), size * page));
    // Drops any calls from the first creation of the file, so that the count below concerns its
    // replacement only.
    resetBookmarks.mockClear();

    database = openFile();
    const results: unknown[] = [];
    database.liveQuery(
      (db) => db.$count(Transaction),
      (count) => results.push(count),
      (error) => results.push(error),
    );
    // The read that meets the damage still rejects; the one after it already finds the empty
    // replacement.
    await expect(amounts()).rejects.toThrow('malformed');
    expect(await amounts()).toEqual([]);
    // Gives the live query its turn to read the new file and deliver 0.
    await amounts();
    // The first count was read from an index, which isn't damaged.
    expect(results).toEqual([100, 0]);
    expect(resetBookmarks).toHaveBeenCalledTimes(1);
    expect(deleteFile).toHaveBeenCalledTimes(1);
  });

  // Deleting the file for one of these errors would lose intact rows. The last one even shares the
  // word "malformed" with the message of real damage.
  test.each(['database is locked', 'database or disk is full', 'disk I/O error', 'malformed JSON'])(
    'is not suspected because of the error "%s"',
    async (message) => {
      const fail = database.write(async () => {
        throw new Error(`Error code 5: ${message}`);
      });
      await expect(fail).rejects.toThrow(message);
      expect(deleteFile).not.toHaveBeenCalled();
    },
  );
});

describe('a store that can’t be opened at once', () => {
  // One entry for each attempt to open the store, so a test decides when and how that attempt
  // ends.
  let openings: PromiseWithResolvers<void>[];
  const results: unknown[] = [];
  beforeEach(() => {
    jest.useFakeTimers();
    jest.spyOn(console, 'log').mockReturnValue();
    openings = [];
    results.length = 0;
    database = createDatabase(async () => {
      const opening = Promise.withResolvers<void>();
      openings.push(opening);
      await opening.promise;
      return openStore(run);
    }, deleteFile);
    // This query causes the first attempt, openings[0], before the test's own operations.
    database.liveQuery(
      (db) => db.$count(Transaction),
      (count) => results.push(count),
      () => results.push('failed'),
    );
  });
  afterEach(() => {
    jest.useRealTimers();
    jest.restoreAllMocks();
  });

  test('is opened again by the next operation, and live queries go on', async () => {
    // Advancing by 0 ms lets waiting promise callbacks run, so that the attempt has begun and
    // openings[0] exists.
    await jest.advanceTimersByTimeAsync(0);
    openings[0]?.reject(new Error('locked'));
    await jest.advanceTimersByTimeAsync(0);
    expect(results).toEqual(['failed']);

    // The failed attempt isn't kept: this read starts a second one, which is openings[1].
    const read = amounts();
    await jest.advanceTimersByTimeAsync(0);
    openings[1]?.resolve();
    expect(await read).toEqual([]);
    await add('t', 1);
    // The live query's read after the write was asked for earlier, so its 1 has been delivered
    // when this read ends.
    await amounts();
    expect(results).toEqual(['failed', 0, 1]);
  });

  test('makes operations fail after ten seconds, until it is open', async () => {
    // The expectations are attached before the clock moves. Otherwise the rejections would have no
    // handler at the moment they occur.
    const refused = Promise.all([
      expect(amounts()).rejects.toThrow('No answer'),
      expect(add('t', 1)).rejects.toThrow('No answer'),
    ]);
    await jest.advanceTimersByTimeAsync(10_000);
    await refused;
    expect(results).toEqual(['failed']);

    // The slow first attempt is still used when it succeeds late: the live query gets its 0, and
    // no second attempt is made.
    openings[0]?.resolve();
    await jest.advanceTimersByTimeAsync(0);
    expect(await amounts()).toEqual([]);
    expect(results).toEqual(['failed', 0]);
    expect(openings).toHaveLength(1);
  });
});

describe('records', () => {
  test('a row that a native module has written is read as a contact', async () => {
    // Opens the database so that the contact table exists before the direct insert.
    await database.read((db) => db.$count(ContactTable));
    // Status 3 has both bits, 1 and 2, so that contact is active and deleted at once, while NULL
    // has neither. Text that isn't JSON must be read as null instead of failing the whole read.
    await run(`INSERT INTO contact (id, number, displayName, isWhitelisted, status, metadata)
      VALUES ('1', '98', ' Asha ', 1, 3, '{"kvUserId":"k"}'), ('2', '99', 'Ravi', 0, NULL, 'no JSON')`);
    const [asha, ravi] = await database
      .read((db) => db.select().from(ContactTable).orderBy(asc(ContactTable.id)))
      .then((rows) => rows.map(toContact));
    expect(asha).toMatchObject({
      displayName: ' Asha ',
      name: 'Asha',
      isWhitelisted: true,
      isActive: true,
      isDeleted: true,
      metadata: { kvUserId: 'k' },
    });
    expect(ravi).toMatchObject({
      isWhitelisted: false,
      isActive: false,
      isDeleted: false,
      metadata: null,
    });
  });

  test('required columns are filled in, the others stay null', async () => {
    await database.write(async (db) => {
      await db.insert(PayerAccountsDynamicDataTable).values({ id: 'a', primary: true });
    });
    // Reads past the query library to see the raw values, where true is 1 and false is 0.
    // `primary` is an SQL keyword and needs its quotes.
    const [row] =
      await run(`SELECT bankAccountUniqueId, bankStatus, "primary", enabled, successRate,
      disableReason, softTTL FROM payerAccountsDynamicDataTable`);
    expect(row).toEqual(['', '', 1, 0, 0, null, null]);
  });
});

describe('writes', () => {
  test('take turns, see their own work, and are undone when they fail', async () => {
    const steps: string[] = [];
    // Leaves time in the middle of each body for another to cut in. Without turns, "b starts"
    // could come before "a ends".
    const pause = () => new Promise((resolve) => setTimeout(resolve, 5));
    const body = (name: string, fails = false) =>
      database.write(async (db) => {
        steps.push(`${name} starts with ${await db.$count(Transaction)}`);
        await db.insert(Transaction).values({ id: name });
        await pause();
        steps.push(`${name} ends with ${await db.$count(Transaction)}`);
        if (fails) {
          throw new Error('refused');
        }
        return name;
      });

    // All three are asked for at once. The second sees its own row and counts 2, but the third
    // starts with 1 again, because the failed work was undone.
    const writes = [body('a'), body('b', true), body('c')];
    // Asked for after the three writes, so it runs last and finds the rows of the two that
    // succeeded.
    const seenBetween = amounts();
    expect(await Promise.allSettled(writes)).toMatchObject([
      { value: 'a' },
      { reason: { message: 'refused' } },
      { value: 'c' },
    ]);
    expect(steps).toEqual([
      'a starts with 0',
      'a ends with 1',
      'b starts with 1',
      'b ends with 2',
      'c starts with 1',
      'c ends with 2',
    ]);
    expect((await seenBetween).map(({ id }) => id)).toEqual(['a', 'c']);
  });

  test('the error of a failed write contains none of the values', async () => {
    const payment = { id: 'a', payeeName: 'Meera Iyer' };
    const insert = () =>
      database.write(async (db) => {
        await db.insert(Transaction).values(payment);
      });
    // The first insert succeeds; the second repeats the id and violates the primary key.
    await insert();
    const error: unknown = await insert().catch((reason: unknown) => reason);
    expect(errorText(error)).toMatch(/constraint failed/);
    expect(errorText(error)).not.toContain('Meera');
  });

  test('a batch applies all of its changes or none', async () => {
    await add('old', 1);
    await add('changed', 1);
    await database.write(async (db) => {
      // An empty batch has to be accepted and change nothing.
      await db.batch([]);
      await db.batch([
        db.insert(Transaction).values({ id: 'new', amount: 3 }),
        db.update(Transaction).set({ amount: 2 }).where(eq(Transaction.id, 'changed')),
        db.delete(Transaction).where(eq(Transaction.id, 'old')),
      ]);
      // The delete would empty the table, but the unknown SQL function makes the insert fail, so
      // the delete must be undone with it. The error is caught inside the body, so the write still
      // commits the earlier batch.
      const failing = db.batch([
        db.delete(Transaction),
        db.insert(Transaction).values({ id: 'x', amount: sql`missing_function()` }),
      ]);
      await expect(failing).rejects.toThrow();
    });
    expect(await amounts()).toEqual([
      { id: 'changed', amount: 2 },
      { id: 'new', amount: 3 },
    ]);
  });
});

describe('a read', () => {
  const pause = (milliseconds: number) =>
    new Promise((resolve) => setTimeout(resolve, milliseconds));
  beforeEach(async () => {
    // Opens the store before the timers are faked, so that the times below concern only the turns.
    await amounts();
    jest.useFakeTimers();
  });
  afterEach(() => jest.useRealTimers());

  test('fails if it is made inside a write without its own `db`, and later calls go on', async () => {
    // The inner read waits for this write to end, while the write waits for the read, so neither
    // could finish by itself.
    const stuck = database.write(async () => {
      await pause(1000);
      await amounts();
    });
    const refused = expect(stuck).rejects.toThrow('its own `db` only');
    await jest.advanceTimersByTimeAsync(2000);
    // Asked for while the stuck write still holds its turn; it must run once that write has been
    // rejected.
    const next = add('t', 1);
    // The clock now reaches 11,000 ms, ten seconds after the inner read was made at 1000 ms.
    await jest.advanceTimersByTimeAsync(9000);
    await refused;
    await next;
    expect(await amounts()).toHaveLength(1);
  });

  test('gets its turn after many long writes', async () => {
    // Each write takes 9 seconds, so the read waits 27 in all. Standing in line behind working
    // writes must not count as getting no answer.
    const writes = ['a', 'b', 'c'].map((id) =>
      database.write(async (db) => {
        await pause(9000);
        await db.insert(Transaction).values({ id });
      }),
    );
    const read = amounts();
    await jest.advanceTimersByTimeAsync(27_000);
    await Promise.all(writes);
    expect(await read).toHaveLength(3);
  });
});

test('a live query delivers its result at once and each time it changes, until it is stopped', async () => {
  await add('a', 1);
  const deliveries: unknown[] = [];
  const stop = database.liveQuery(
    (db) => db.select({ amount: Transaction.amount }).from(Transaction).limit(2),
    (rows) => deliveries.push(rows),
    (error) => deliveries.push(error),
  );
  const change = (set: { amount?: number; status?: string }) =>
    database.write(async (db) => {
      await db.update(Transaction).set(set).where(eq(Transaction.id, 'a'));
    });
  // The live query asked for its first read earlier, so its result has arrived when this read
  // ends.
  await amounts();
  expect(deliveries).toEqual([[{ amount: 1 }]]);

  // The query doesn't select the status, so its result stays the same and nothing is delivered.
  await change({ status: 'PENDING' });
  await change({ amount: 2 });
  await add('b', 3);
  await amounts();
  expect(deliveries.slice(1)).toEqual([[{ amount: 2 }], [{ amount: 2 }, { amount: 3 }]]);

  // The query is stopped before this write ends, so the new amount must not arrive: the count
  // stays at the first delivery plus two changes.
  const late = change({ amount: 4 });
  stop();
  await late;
  await amounts();
  expect(deliveries).toHaveLength(3);
});
