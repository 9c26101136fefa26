/** The native contacts and ledger modules open the same file. */
export const DATABASE_FILE = 'payments.db';

/**
 * Both sides write: wait for the other one instead of failing. What is deleted is overwritten, or
 * the file would keep the pages of a user who has signed out.
 */
export const FILE_SETTINGS =
  'PRAGMA busy_timeout = 5000; PRAGMA journal_mode = WAL; PRAGMA secure_delete = ON';
