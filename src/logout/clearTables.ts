import { database } from '@/db/database';
import { MobileToVpaTable } from '@/db/tables/MobileToVpaTable';
import { Page } from '@/db/tables/Page';
import { PayeeDetailsDynamicDataTable } from '@/db/tables/PayeeDetailsDynamicDataTable';
import { PayeeDetailsStaticDataTable } from '@/db/tables/PayeeDetailsStaticDataTable';
import { PayerAccountsDynamicDataTable } from '@/db/tables/PayerAccountsDynamicDataTable';
import { PayerAccountsStaticDataTable } from '@/db/tables/PayerAccountsStaticDataTable';
import { Transaction } from '@/db/tables/Transaction';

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
export async function clearTables(tables: readonly (typeof tablesOfUser)[number][] = tablesOfUser) {
  const outcomes = await Promise.allSettled(
    tables.map((table) =>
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

export const clearTransactions = () => clearTables([Transaction]);
