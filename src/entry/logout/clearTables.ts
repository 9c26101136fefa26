import { database } from '@/db/database';
import {
  MobileToVpaTable,
  Page,
  PayeeDetailsDynamicDataTable,
  PayeeDetailsStaticDataTable,
  PayerAccountsDynamicDataTable,
  PayerAccountsStaticDataTable,
  Transaction,
} from '@/db/tables';

/**
 * The table of the phone's contacts is missing here on purpose. They belong to the owner of the
 * phone, no matter who is signed in.
 */
const tablesOfUser = [
  Page,
  PayerAccountsStaticDataTable,
  PayerAccountsDynamicDataTable,
  PayeeDetailsStaticDataTable,
  PayeeDetailsDynamicDataTable,
  MobileToVpaTable,
  Transaction,
];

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
