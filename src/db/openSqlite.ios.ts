/*
 * Opens the payments file with expo-sqlite's blocking calls and returns a function that prepares,
 * runs and finalizes one statement per call. The handle stays in `opened`, so opening again reuses
 * it until `deleteSqlite` closes it.
 */
import {
  deleteDatabaseSync,
  openDatabaseSync,
  type SQLiteBindValue,
  type SQLiteDatabase,
} from 'expo-sqlite';
import { DATABASE_FILE, FILE_SETTINGS, type RunSql } from './sqliteFile';

let opened: SQLiteDatabase | undefined;

/** Calls SQLite directly. On iOS, that costs less than going through another thread. */
export async function openSqlite(): Promise<RunSql> {
  const file = opened ?? openDatabaseSync(DATABASE_FILE);
  opened = file;
  file.execSync(FILE_SETTINGS);
  return async (source, values = []) => {
    const statement = file.prepareSync(source);
    try {
      const result = statement.executeForRawResultSync(values as SQLiteBindValue[]);
      return result.getAllSync() as unknown[][];
    } finally {
      // Runs after a failure too, since a statement holds native memory until it is finalized.
      statement.finalizeSync();
    }
  };
}

export async function deleteSqlite(): Promise<void> {
  const file = opened;
  opened = undefined;
  file?.closeSync();
  deleteDatabaseSync(DATABASE_FILE);
}
