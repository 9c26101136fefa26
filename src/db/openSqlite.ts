import { openDatabaseAsync, type SQLiteBindValue } from 'expo-sqlite';
import { DATABASE_FILE, FILE_SETTINGS, type RunSql } from './sqliteFile';

export async function openSqlite(): Promise<RunSql> {
  const file = await openDatabaseAsync(DATABASE_FILE);
  await file.execAsync(FILE_SETTINGS);
  return async (source, values = []) => {
    const statement = await file.prepareAsync(source);
    try {
      const result = await statement.executeForRawResultAsync(values as SQLiteBindValue[]);
      return (await result.getAllAsync()) as unknown[][];
    } finally {
      await statement.finalizeAsync();
    }
  };
}
