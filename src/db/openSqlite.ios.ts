import { openDatabaseSync, type SQLiteBindValue } from 'expo-sqlite';
import { DATABASE_FILE, FILE_SETTINGS, type RunSql } from './sqliteFile';

/** Calls SQLite directly. On iOS, that costs less than going through another thread. */
export async function openSqlite(): Promise<RunSql> {
  const file = openDatabaseSync(DATABASE_FILE);
  file.execSync(FILE_SETTINGS);
  return async (source, values = []) => {
    const statement = file.prepareSync(source);
    try {
      const result = statement.executeForRawResultSync(values as SQLiteBindValue[]);
      return result.getAllSync() as unknown[][];
    } finally {
      statement.finalizeSync();
    }
  };
}
