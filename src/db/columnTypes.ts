import { getTableName, sql } from 'drizzle-orm';
import { customType, index, integer, real, text, type SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { newId } from '@/platform/chance';
import { parseOr } from '@/platform/json';

/**
 * "Required" lives in the types and in what an insert fills in, never in the file: files of older
 * versions hold nulls where today's version wants a value.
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

/** 1 or 0 in the file. */
export const flag = (name: string) => integer(name, { mode: 'boolean' });

/** The JSON text of a value. A text that doesn't parse reads as missing. */
export const json = <Value>(name: string) =>
  customType<{ data: Value | null; driverData: string }>({
    dataType: () => 'text',
    toDriver: (value) => JSON.stringify(value),
    fromDriver: (value) => parseOr<Value | null>(value, null),
  })(name);
export const requiredJson = <Value>(name: string) => json<Value>(name).$default(() => sql`''`);

/** The row id: the creator's own, or a fresh one. */
export const rowId = () => text('id').primaryKey().$default(newId);

export const indexesOn = (...columns: SQLiteColumn[]) =>
  columns.map((column) => index(`${getTableName(column.table)}_${column.name}`).on(column));
