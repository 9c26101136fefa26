import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import type { RunSql } from '@/db/sqliteFile';

/** Opens a file with Node's own SQLite, or a database in memory. */
export async function openSqlite(path = ':memory:'): Promise<RunSql> {
  const file = new DatabaseSync(path);
  return async (source, values = []) => {
    const statement = file.prepare(source);
    statement.setReturnArrays(true);
    return statement.all(...(values as SQLInputValue[])) as unknown as unknown[][];
  };
}
