import type { Database } from '@/db/database';

/**
 * The app's database as the native modules see it that share its file: a second connection from a
 * browser could damage it. The database puts itself here once it exists.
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
