import { createDatabase } from './createDatabase';
import { openSqlite } from './sqlite/openSqlite';

export type { Database, DatabaseQuery, DatabaseReader, DatabaseWriter } from './createDatabase';

/**
 * The app's one database. The first page waits for it, so the code that opens the file comes with
 * the start. The tables in `./tables` bring the query library along, so whatever imports them is
 * itself loaded on first use.
 */
export const database = createDatabase(async () => {
  const [file, { openStore }] = await Promise.all([openSqlite(), import('./openStore')]);
  return openStore(file);
});
