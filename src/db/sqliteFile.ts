/**
 * The native contacts and ledger modules open the same file. They must use expo-sqlite's own copy of
 * SQLite: two copies in one process don't see each other's locks, and can damage the file.
 */
export const DATABASE_FILE = 'payments.db';

/**
 * Both sides write: wait for the other one instead of failing. What is deleted is overwritten, or
 * the file would keep the pages of a user who has signed out. A search looks through all payments for
 * each letter: in 16 MB, 20,000 of them stay in memory.
 */
export const FILE_SETTINGS =
  'PRAGMA busy_timeout = 5000; PRAGMA journal_mode = WAL; PRAGMA secure_delete = ON; PRAGMA cache_size = -16000';

/** Runs one statement on an open SQLite file. Each row is the list of its values. */
export type RunSql = (statement: string, values?: readonly unknown[]) => Promise<unknown[][]>;
