import { errorText } from '@/platform/json';

/**
 * The native modules for contacts and the ledger open the same file. They must use expo-sqlite's
 * own copy of SQLite: two copies in one process don't see each other's locks, and can damage the
 * file.
 */
export const DATABASE_FILE = 'payments.db';

/**
 * The app and the native modules both write, so each waits for the other instead of failing.
 * Deleted data is overwritten, because the file would otherwise still contain the data of users who
 * have signed out. A search reads all payments for each letter, and a cache of 16 MB holds 20,000
 * of them.
 */
export const FILE_SETTINGS =
  'PRAGMA busy_timeout = 5000; PRAGMA journal_mode = WAL; PRAGMA secure_delete = ON; PRAGMA cache_size = -16000';

/** Runs one statement on an open SQLite file. Each row is returned as the list of its values. */
export type RunSql = (statement: string, values?: readonly unknown[]) => Promise<unknown[][]>;

/**
 * Whether SQLite calls the file damaged. The library passes on SQLite's own texts, and only some of
 * its errors contain the code. A locked file or a full disk has other texts.
 */
export const isDamage = (error: unknown): boolean =>
  /file is not a database|database disk image is malformed|malformed database schema/.test(
    errorText(error),
  );
