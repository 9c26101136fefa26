import { getTableName } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { DatabaseReader, DatabaseWriter } from '@/db/database';
import { PayerAccountsDynamicDataTable, PayerAccountsStaticDataTable } from '@/db/tables';
import { withoutNulls } from '@/platform/json';
import { createDefaultPayerAccountDynamicDataToWrite } from './PayerAccountDynamicEntry';
import { createDefaultPayerAccountStaticDataToWrite } from './PayerAccountStaticEntry';

/**
 * The tables that keep the user's bank accounts, one for the static and one for the dynamic data.
 * Import this module dynamically, because it loads the query library.
 */
export const PayerAccountRepository = {
  STATIC: accountTable(PayerAccountsStaticDataTable, (row) =>
    createDefaultPayerAccountStaticDataToWrite(withoutNulls(row), row.lastUpdatedAt),
  ),
  DYNAMIC: accountTable(PayerAccountsDynamicDataTable, (row) => ({
    ...createDefaultPayerAccountDynamicDataToWrite(withoutNulls(row), row.lastUpdatedAt),
    lastUsedAt: row.lastUsedAt,
  })),
};

/** Reads and replaces the rows of a table, inside a database read or write that passes the `db`. */
export interface AccountTable<Entry> {
  name: string;
  readAll: (db: DatabaseReader) => Promise<Entry[]>;
  replaceAll: (db: DatabaseWriter, entries: readonly Entry[]) => Promise<unknown>;
}

function accountTable<Table extends SQLiteTable, Entry extends Table['$inferInsert']>(
  table: Table,
  toEntry: (row: Table['$inferSelect']) => Entry,
): AccountTable<Entry> {
  return {
    name: getTableName(table),
    readAll: async (db) => (await db.select().from(table as SQLiteTable)).map(toEntry),
    replaceAll: (db, entries) =>
      db.batch([db.delete(table), ...entries.map((entry) => db.insert(table).values(entry))]),
  };
}
