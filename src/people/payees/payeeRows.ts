import { desc, eq, isNotNull, type SQL } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { DatabaseReader, DatabaseWriter } from '@/db/database';
import { syncStateOf } from '@/db/syncedEntries';
import {
  MobileToVpaTable,
  PayeeDetailsDynamicDataTable,
  PayeeDetailsStaticDataTable,
} from '@/db/tables';
import { withoutNulls } from '@/platform/json';
import type { MobileToVpaEntry } from './MobileToVpaEntry';
import { toPayeeDynamicDetails, type PayeeDynamicDetails } from './PayeeDynamicDetails';
import { toPayeeStaticDetails } from './PayeeStaticDetails';

/** A table with one row for each key. Its functions run inside a read or write of the database. */
export interface KeyedRows<Entry> {
  select: (db: DatabaseReader, condition?: SQL) => Promise<Entry[]>;
  find: (db: DatabaseReader, key: string) => Promise<Entry | undefined>;
  /** Changes the row with the entry's key, or creates it. */
  put: (db: DatabaseWriter, entry: Entry) => Promise<void>;
  /** Changes the row if there is one. */
  change: (db: DatabaseWriter, key: string, fields: Partial<Entry>) => Promise<void>;
  delete: (db: DatabaseWriter, key: string) => Promise<void>;
}

export const payeeStaticRows = keyedRows(PayeeDetailsStaticDataTable, 'vpa', {
  toEntry: (row) =>
    toPayeeStaticDetails(withoutNulls(row), row.lastUpdatedAt, row.lastUsedAt ?? undefined),
  toRow: (entry) => ({
    ...entry,
    mobile: entry.mobile ?? null,
    lastUsedAt: entry.lastUsedAt ?? null,
  }),
});

export const payeeDynamicRows = keyedRows(PayeeDetailsDynamicDataTable, 'vpa', {
  toEntry: (row): PayeeDynamicDetails => {
    const { bankStatusType: bankStatus, ...held } = withoutNulls(row);
    return {
      ...toPayeeDynamicDetails({ ...held, bankStatus }, row.lastUpdatedAt, held.lastUsedAt),
      usedFrequency: held.usedFrequency,
    };
  },
  toRow: (entry, held) => ({
    ...entry,
    lastUsedAt: entry.lastUsedAt ?? null,
    usedFrequency: (held?.usedFrequency ?? 0) + 1,
  }),
});

export const mobileToVpaRows = keyedRows(MobileToVpaTable, 'mobile', {
  toEntry: (row): MobileToVpaEntry => {
    const held = withoutNulls(row);
    return { ...held, ...syncStateOf(held, row.lastUpdatedAt) };
  },
  // An answer doesn't say when the number was used, so the row keeps its own values for that.
  toRow: ({ lastUsedAt: _lastUsedAt, usedFrequency: _usedFrequency, ...row }) => row,
});

export const selectMobilesOf = (db: DatabaseReader, vpa: string) =>
  mobileToVpaRows.select(db, eq(MobileToVpaTable.vpa, vpa));

/** Reads the numbers that were used last, and starts with the latest. */
export const selectUsedMobiles = (db: DatabaseReader, count: number) =>
  db
    .select({ mobile: MobileToVpaTable.mobile, vpa: MobileToVpaTable.vpa })
    .from(MobileToVpaTable)
    .where(isNotNull(MobileToVpaTable.lastUsedAt))
    .orderBy(desc(MobileToVpaTable.lastUsedAt))
    .limit(count);

type RowOf<Table extends SQLiteTable> = Omit<Table['$inferSelect'], 'id'>;

interface RowForms<Row, Entry> {
  toEntry: (row: Row) => Entry;
  /** If a field is left out, it keeps its value in the row. */
  toRow: (entry: Entry, held?: Row) => Partial<Row>;
}

function keyedRows<
  Table extends SQLiteTable & Record<Key, SQLiteColumn>,
  Key extends string,
  Entry extends Record<Key, string>,
>(table: Table, keyName: Key, { toEntry, toRow }: RowForms<RowOf<Table>, Entry>): KeyedRows<Entry> {
  // The query library's types can't describe queries on a table that isn't known in advance.
  const anyTable: SQLiteTable = table;
  const hasKey = (key: string) => eq(table[keyName], key);

  async function selectRows(db: DatabaseReader, condition?: SQL): Promise<RowOf<Table>[]> {
    const rows = await db.select().from(anyTable).where(condition);
    return rows.map(({ id: _id, ...row }) => row as RowOf<Table>);
  }
  const select = async (db: DatabaseReader, condition?: SQL) =>
    (await selectRows(db, condition)).map(toEntry);

  return {
    select,
    find: async (db, key) => (await select(db, hasKey(key)))[0],
    async put(db, entry) {
      const key = entry[keyName];
      const [held] = await selectRows(db, hasKey(key));
      const row = toRow(entry, held);
      await (held
        ? db.update(anyTable).set(row).where(hasKey(key))
        : db.insert(anyTable).values(row));
    },
    async change(db, key, fields) {
      await db.update(anyTable).set(fields).where(hasKey(key));
    },
    async delete(db, key) {
      await db.delete(anyTable).where(hasKey(key));
    },
  };
}
