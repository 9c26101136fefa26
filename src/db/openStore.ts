import { is } from 'drizzle-orm';
import { getTableConfig, SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { drizzle, type SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import type { DatabaseWriter } from './database';
import type { RunSql } from './sqliteFile';
import { tables } from './tables';
import { createTable, upgradeSteps } from './upgradeSteps';

/** An open database file with up-to-date tables. */
export interface Store {
  db: SqliteRemoteDatabase;
  /** Runs a transaction. Only one may run at a time. */
  transaction<Result>(body: (db: DatabaseWriter) => Promise<Result>): Promise<Result>;
}

const transaction = { begin: 'BEGIN IMMEDIATE', end: 'COMMIT', undo: 'ROLLBACK' };
const batch = { begin: 'SAVEPOINT batch', end: 'RELEASE batch', undo: 'ROLLBACK TO batch' };

export async function openStore(run: RunSql): Promise<Store> {
  // The file is up to date at nearly every launch. Checking that first avoids locking the file.
  if (!(await isUpToDate(run))) {
    await atomically(run, transaction, () => bringUpToDate(run));
  }

  async function answer(statement: string, values: unknown[], method: string) {
    const rows = await run(statement, values);
    // For "get", the library expects the row itself, although its types say otherwise.
    return { rows: method === 'get' ? (rows[0] as unknown[]) : rows };
  }

  const db = drizzle(answer, (changes) =>
    atomically(run, batch, async () => {
      const answers = [];
      for (const { sql, params, method } of changes) {
        answers.push(await answer(sql, params, method));
      }
      return answers;
    }),
  );
  return { db, transaction: (body) => atomically(run, transaction, () => body(db)) };
}

async function atomically<Result>(
  run: RunSql,
  { begin, end, undo }: typeof transaction,
  body: () => Promise<Result>,
): Promise<Result> {
  await run(begin);
  try {
    const result = await body();
    await run(end);
    return result;
  } catch (error) {
    // After some failures, such as a full disk, SQLite has already undone the work by itself.
    await run(undo).catch(() => undefined);
    throw error;
  }
}

/** The version of an up-to-date file: the one to which the last step leads. */
const VERSION = Math.max(...upgradeSteps.map(({ to }) => to));

async function isUpToDate(run: RunSql): Promise<boolean> {
  return (await versionOf(run)) === VERSION;
}

/** Creates the tables in a new file, or upgrades an older file step by step. */
async function bringUpToDate(run: RunSql): Promise<void> {
  const version = await versionOf(run);
  if (version === VERSION) {
    return;
  }
  if (version < 0 || version > VERSION) {
    throw new Error(`The database has version ${version}, this app knows ${VERSION}`);
  }
  if (version === 0) {
    await makeUpcall('resetLedgerBookmarks');
  }
  for (const statement of version === 0 ? todaysLayout() : stepsFrom(version)) {
    await run(statement);
  }
  await run(`PRAGMA user_version = ${VERSION}`);
}

async function versionOf(run: RunSql): Promise<number> {
  return Number((await run('PRAGMA user_version'))[0]?.[0]);
}

function stepsFrom(version: number): string[] {
  return upgradeSteps.filter(({ to }) => to > version).flatMap(({ statements }) => statements);
}

function todaysLayout(): string[] {
  return tables.flatMap((table) => {
    const { name, columns, indexes } = getTableConfig(table);
    const types = columns
      .filter(({ primary }) => !primary)
      .map((column) => [column.name, column.getSQLType()] as const);
    const indexed = indexes
      .flatMap(({ config }) => config.columns)
      .flatMap((column) => (is(column, SQLiteColumn) ? column.name : []));
    return createTable(name, Object.fromEntries(types), indexed);
  });
}
