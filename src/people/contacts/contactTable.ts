import { asc, getTableColumns, max, sql } from 'drizzle-orm';
import { ContactStatus, entryType } from '@/db/columns';
import { database } from '@/db/database';
import { ContactTable, Transaction } from '@/db/tables';
import type { PhoneBookEntry, WhitelistMark } from '@/native/contracts/contacts';
import { newId, now } from '@/platform/chance';
import { isSameData } from '@/platform/json';
import { tenDigitsOf } from '@/platform/text/numbers';
import type { ReadMarks } from '@/platform/upcalls/upcalls';

// Brings the query library along: loaded when the app first asks for its contacts.

type Row = typeof ContactTable.$inferSelect;

/** Brings the table in step with the phone book. Answers whether any row has changed. */
export function copyContacts(
  contacts: readonly PhoneBookEntry[],
  readMarks: ReadMarks,
): Promise<boolean> {
  return changeRows(async (held) => marked(copied(held, contacts), await readMarks()));
}

/** Marks the rows of the numbers in the list, and no others. */
export async function markContacts(readMarks: ReadMarks): Promise<void> {
  await changeRows(async (held) => marked(held, await readMarks()));
}

/** The newest payment with each person, by the ten digits of their number. */
export async function readLastPayments(): Promise<ReadonlyMap<string, Transaction>> {
  const newest = max(Transaction.epochTimestamp);
  // SQLite takes the other columns of a group from the row that has the highest time.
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
  // Only a payment to somebody names their number.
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

/** Every row keeps its id, and one whose contact is gone its marks too. */
function copied(held: readonly Row[], contacts: readonly PhoneBookEntry[]): Row[] {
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

function marked(rows: readonly Row[], marks: readonly WhitelistMark[] | undefined): readonly Row[] {
  if (!marks) {
    return rows;
  }
  const byNumber = new Map(marks.map((mark) => [mark.sanitizedNumber, mark]));
  return rows.map((row) => {
    const mark = row.sanitizedNumber ? byNumber.get(row.sanitizedNumber) : undefined;
    return { ...row, isWhitelisted: mark !== undefined, metadata: mark?.metadata ?? null };
  });
}

/** In one write, which touches only the rows that differ. */
function changeRows(next: (held: readonly Row[]) => Promise<readonly Row[]>): Promise<boolean> {
  return database.write(async (db) => {
    const held = await db.select().from(ContactTable);
    const before = new Map(held.map((row) => [row.id, row]));
    const changed = (await next(held))
      .filter((row) => !isSameData(row, before.get(row.id)))
      .map((row) => ({ ...row, updatedAt: now() }));
    // As one text: handed over value by value, 3,000 rows take twice as long.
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

/** Each column takes the value that the insert brought. */
const newValues = Object.fromEntries(
  columns.map(([field, { name }]) => [field, sql`excluded.${sql.identifier(name)}`]),
);
