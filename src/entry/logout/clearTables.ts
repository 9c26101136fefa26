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

/** The phone's contacts are its owner's, whoever is signed in. */
const tablesOfUser = [
  Page,
  PayerAccountsStaticDataTable,
  PayerAccountsDynamicDataTable,
  PayeeDetailsStaticDataTable,
  PayeeDetailsDynamicDataTable,
  MobileToVpaTable,
  Transaction,
];

/** Empties them one by one: one that fails leaves no other one full. */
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
