/*
 * Opens the payments file with expo-sqlite's asynchronous calls and returns a function that runs
 * one statement per call. The handle stays in `opened`, so a further attempt to open reuses the
 * connection and only applies the settings again.
 */
import {
  deleteDatabaseAsync,
  openDatabaseAsync,
  type SQLiteBindValue,
  type SQLiteDatabase,
} from 'expo-sqlite';
import { DATABASE_FILE, FILE_SETTINGS, type RunSql } from './sqliteFile';

let opened: SQLiteDatabase | undefined;

export async function openSqlite(): Promise<RunSql> {
  const file = opened ?? (await openDatabaseAsync(DATABASE_FILE));
  opened = file;
  await file.execAsync(FILE_SETTINGS);
  return async (source, values = []) => {
    const statement = await file.prepareAsync(source);
    try {
      const result = await statement.executeForRawResultAsync(values as SQLiteBindValue[]);
      return (await result.getAllAsync()) as unknown[][];
    } finally {
      // After a failure this fails, too. In browsers, its error would hide the reason.
      await statement.finalizeAsync().catch(() => undefined);
    }
  };
}

export async function deleteSqlite(): Promise<void> {
  const file = opened;
  // Cleared before closing, so the next `openSqlite` opens anew even if the close or the deletion
  // rejects.
  opened = undefined;
  await file?.closeAsync();
  await deleteDatabaseAsync(DATABASE_FILE);
}
