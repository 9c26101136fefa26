import { getTableName, sql } from 'drizzle-orm';
import { customType, index, integer, real, text, type SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { newId } from '@/platform/chance';
import { parseOr } from '@/platform/json';

/**
 * Required columns have types without null, and inserts fill in a default. The file itself allows
 * nulls, because files of older versions contain them in these columns.
 */
export const requiredText = (name: string) =>
  text(name)
    .notNull()
    .$default(() => '');
export const requiredNumber = (name: string) =>
  real(name)
    .notNull()
    .$default(() => 0);
export const requiredFlag = (name: string) =>
  flag(name)
    .notNull()
    .$default(() => false);

/** A boolean, stored as 1 or 0. */
export const flag = (name: string) => integer(name, { mode: 'boolean' });

/** A value that is stored as JSON. A text that can't be parsed is read as null. */
export const json = <Value>(name: string) =>
  customType<{ data: Value | null; driverData: string }>({
    dataType: () => 'text',
    toDriver: (value) => JSON.stringify(value),
    fromDriver: (value) => parseOr<Value | null>(value, null),
  })(name);
export const requiredJson = <Value>(name: string) => json<Value>(name).$default(() => sql`''`);

/** The row's id. A row that is inserted without one gets a new id. */
export const rowId = () => text('id').primaryKey().$default(newId);

export const indexesOn = (...columns: SQLiteColumn[]) =>
  columns.map((column) => index(`${getTableName(column.table)}_${column.name}`).on(column));
