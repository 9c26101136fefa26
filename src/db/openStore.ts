import { drizzle, type SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import type { DatabaseWriter } from './createDatabase';
import { bringUpToDate, isUpToDate } from './schema/bringUpToDate';
import type { RunSql } from './sqlite/RunSql';

/** The opened file, its tables up to date. */
export interface Store {
  db: SqliteRemoteDatabase;
  /** One at a time. */
  transaction<Result>(body: (db: DatabaseWriter) => Promise<Result>): Promise<Result>;
}

const transaction = { begin: 'BEGIN IMMEDIATE', end: 'COMMIT', undo: 'ROLLBACK' };
const batch = { begin: 'SAVEPOINT batch', end: 'RELEASE batch', undo: 'ROLLBACK TO batch' };

export async function openStore(run: RunSql): Promise<Store> {
  // Nearly every launch finds it so, and needn't lock the file to see it.
  if (!(await isUpToDate(run))) {
    await atomically(run, transaction, () => bringUpToDate(run));
  }

  async function answer(statement: string, values: unknown[], method: string) {
    const rows = await run(statement, values);
    // Of a "get" the library takes the bare row, though its types say otherwise.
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
    // After some failures, such as a full disk, SQLite has undone it already.
    await run(undo).catch(() => undefined);
    throw error;
  }
}
