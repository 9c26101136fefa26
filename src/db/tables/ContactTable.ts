import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import { ContactSchemaConstants as Column } from '../columns/ContactSchemaConstants';
import { flag, indexesOn, json, requiredText, rowId } from '../schema/columnTypes';

/** The phone's contacts, one row for each number. The native contacts module writes them. */
export const ContactTable = sqliteTable(
  'contact',
  {
    id: rowId(),
    number: requiredText(Column.number),
    displayName: requiredText(Column.displayName),
    photoUri: text(Column.photoUri),
    updatedAt: real(Column.updatedAt),
    syncedAt: real(Column.syncedAt),
    isWhitelisted: flag(Column.isWhitelisted),
    /** Bits of `ContactStatus`. */
    status: real(Column.status),
    metadata: json<{ kvUserId?: string }>(Column.metadata),
    /** The form of the number that the server knows. */
    sanitizedNumber: text(Column.sanitizedNumber),
  },
  (table) => indexesOn(table.number, table.displayName),
);
