import { createDatabase } from './createDatabase';

export type { Database, DatabaseQuery, DatabaseReader, DatabaseWriter } from './createDatabase';

/**
 * The app's one database. This module is light. The tables in `./tables` bring the query library
 * along, so whatever imports them is itself loaded on first use.
 */
export const database = createDatabase(async () => {
  const [{ openSqlite }, { openStore }] = await Promise.all([
    import('./sqlite/openSqlite'),
    import('./openStore'),
  ]);
  return openStore(await openSqlite());
});
