import { and, eq, isNotNull } from 'drizzle-orm';
import { ContactStatus } from '@/db/columns';
import { database } from '@/db/database';
import { ContactTable } from '@/db/tables';

const { id, displayName, number, photoUri, sanitizedNumber, status } = ContactTable;
const columns = { id, displayName, number, photoUri, sanitizedNumber, status };

/** The fields of a contact that a list of people to invite needs. */
export type ContactRow = Awaited<ReturnType<typeof readMobileContacts>>[number];

export function readWhitelistedContacts() {
  return database.read((db) =>
    db
      .select(columns)
      .from(ContactTable)
      .where(
        and(
          isNotNull(sanitizedNumber),
          eq(ContactTable.isWhitelisted, true),
          eq(status, ContactStatus.ACTIVE),
        ),
      ),
  );
}

/** Reads the contacts with a mobile number, including those that are gone from the phone book. */
export function readMobileContacts() {
  return database.read((db) =>
    db.select(columns).from(ContactTable).where(isNotNull(sanitizedNumber)),
  );
}
