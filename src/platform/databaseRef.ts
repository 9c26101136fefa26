import type { Database } from '@/db/database';

/**
 * The app's database, for the native modules that work on the same file: in a browser, a second
 * connection could damage that file. The database puts itself here once it exists.
 */
let database: Database | undefined;

export function holdDatabase(created: Database): void {
  database = created;
}

export function heldDatabase(): Database {
  if (!database) {
    throw new Error('The database does not exist yet');
  }
  return database;
}
