import { and, eq, isNotNull } from 'drizzle-orm';
import { ContactStatus } from '@/db/columns';
import { database } from '@/db/database';
import { ContactTable } from '@/db/tables';

const { id, displayName, number, photoUri, sanitizedNumber, status } = ContactTable;
const columns = { id, displayName, number, photoUri, sanitizedNumber, status };

/** A contact of the phone, as lists of people to invite need it. */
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

/** Those with a mobile number, also when they are gone from the phone book. */
export function readMobileContacts() {
  return database.read((db) =>
    db.select(columns).from(ContactTable).where(isNotNull(sanitizedNumber)),
  );
}
