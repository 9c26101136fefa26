import { asc, getTableColumns, max, sql } from 'drizzle-orm';
import { ContactStatus, entryType } from '@/db/columns';
import { database } from '@/db/database';
import { ContactTable, Transaction } from '@/db/tables';
import type { PhoneBookEntry, WhitelistMark } from '@/native/contracts/contacts';
import { newId, now } from '@/platform/chance';
import { isSameData } from '@/platform/json';
import { tenDigitsOf } from '@/platform/text/numbers';
import type { ReadMarks } from '@/platform/upcalls/upcalls';

// This module loads the query library, so it has to be imported dynamically.

type Row = typeof ContactTable.$inferSelect;

/** Updates the table from the phone book. Returns whether any row has changed. */
export function copyContacts(
  contacts: readonly PhoneBookEntry[],
  readMarks: ReadMarks,
): Promise<boolean> {
  return changeRows(async (held) => withMarks(rowsForPhoneBook(held, contacts), await readMarks()));
}

/** Marks the rows whose numbers are in the list, and removes all other marks. */
export async function markContacts(readMarks: ReadMarks): Promise<void> {
  await changeRows(async (held) => withMarks(held, await readMarks()));
}

/** Returns the newest payment with each person. The keys are the ten digits of their numbers. */
export async function readLastPayments(): Promise<ReadonlyMap<string, Transaction>> {
  const newest = max(Transaction.epochTimestamp);
  // In a query with `max`, SQLite takes the other columns of a group from the row with the highest
  // time.
  const rows = await database.read((db) =>
    db
      .select({ ...getTableColumns(Transaction), newest })
      .from(Transaction)
      .groupBy(
        Transaction.entryType,
        Transaction.payerVpa,
        Transaction.payeeVpa,
        Transaction.payeeContactNumber,
      )
      .orderBy(asc(newest)),
  );
  const payments = rows.map(({ newest: _, ...payment }) => payment);
  // Only payments to somebody contain their number. Payments from them are matched by the UPI
  // address.
  const numbers = new Map(
    payments.flatMap(({ payeeVpa, payeeContactNumber }) => {
      const number = tenDigitsOf(payeeContactNumber);
      return number ? [[payeeVpa, number] as const] : [];
    }),
  );
  return new Map(
    payments.flatMap((payment) => {
      const isIncoming = payment.entryType === entryType.credit;
      const number = numbers.get(isIncoming ? payment.payerVpa : payment.payeeVpa);
      return number ? [[number, payment] as const] : [];
    }),
  );
}

/**
 * Returns the rows for this phone book. Rows keep their ids. A contact who is gone from the phone
 * book keeps their row and its mark, with the status "deleted".
 */
function rowsForPhoneBook(held: readonly Row[], contacts: readonly PhoneBookEntry[]): Row[] {
  const rows = new Map(
    held.map((row): [string, Row] => [row.number, { ...row, status: ContactStatus.DELETED }]),
  );
  for (const { name, number, photoUri = null } of contacts) {
    rows.set(number, {
      ...(rows.get(number) ?? newRow()),
      number,
      displayName: name,
      photoUri,
      status: ContactStatus.ACTIVE,
      sanitizedNumber: tenDigitsOf(number) ?? null,
    });
  }
  return [...rows.values()];
}

const newRow = () => ({
  id: newId(),
  updatedAt: null,
  syncedAt: null,
  isWhitelisted: false,
  metadata: null,
});

function withMarks(
  rows: readonly Row[],
  marks: readonly WhitelistMark[] | undefined,
): readonly Row[] {
  if (!marks) {
    return rows;
  }
  const byNumber = new Map(marks.map((mark) => [mark.sanitizedNumber, mark]));
  return rows.map((row) => {
    const mark = row.sanitizedNumber ? byNumber.get(row.sanitizedNumber) : undefined;
    return { ...row, isWhitelisted: mark !== undefined, metadata: mark?.metadata ?? null };
  });
}

/** Changes the table in a single write, which only contains the rows that differ. */
function changeRows(next: (held: readonly Row[]) => Promise<readonly Row[]>): Promise<boolean> {
  return database.write(async (db) => {
    const held = await db.select().from(ContactTable);
    const before = new Map(held.map((row) => [row.id, row]));
    const changed = (await next(held))
      .filter((row) => !isSameData(row, before.get(row.id)))
      .map((row) => ({ ...row, updatedAt: now() }));
    // The rows are passed as one JSON text. With one parameter per value, 3,000 rows take twice as
    // long.
    await db
      .insert(ContactTable)
      .select(sql`select ${fields} from json_each(${JSON.stringify(changed)}) where true`)
      .onConflictDoUpdate({ target: ContactTable.id, set: newValues });
    return changed.length > 0;
  });
}

const columns = Object.entries(getTableColumns(ContactTable));

const fields = sql.join(
  columns.map(([field]) => sql.raw(`value ->> '${field}'`)),
  sql.raw(', '),
);

/** If a row with the same id exists, each of its columns gets the new value. */
const newValues = Object.fromEntries(
  columns.map(([field, { name }]) => [field, sql`excluded.${sql.identifier(name)}`]),
);
