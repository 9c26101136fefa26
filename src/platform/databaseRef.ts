import type { Database } from '@/db/database';

/**
 * Gives the app's database to the native modules that work on the same file. In a browser, a second
 * connection could damage that file. `db/database` stores the database here when it is created.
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
