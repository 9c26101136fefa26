import { database } from '@/db/database';
import { ContactTable, tables } from '@/db/tables';

/** The phone's contacts belong to its owner, no matter who is signed in, so they stay. */
const tablesOfUser = tables.filter((table) => table !== ContactTable);

/** Empties each table separately, so that a failure with one of them doesn't affect the others. */
export async function clearTables(): Promise<void> {
  const outcomes = await Promise.allSettled(
    tablesOfUser.map((table) =>
      database.write(async (db) => {
        await db.delete(table);
      }),
    ),
  );
  const failed = outcomes.find((outcome) => outcome.status === 'rejected');
  if (failed) {
    throw failed.reason;
  }
}
