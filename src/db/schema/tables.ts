/*
 * Lists the tables that a new file gets, in the order of their creation. A table that is missing
 * here isn't created in a new file, while an older file gets its changes from the upgrade steps.
 */
import { ContactTable } from '../tables/ContactTable';
import { MobileToVpaTable } from '../tables/MobileToVpaTable';
import { Page } from '../tables/Page';
import { PayeeDetailsDynamicDataTable } from '../tables/PayeeDetailsDynamicDataTable';
import { PayeeDetailsStaticDataTable } from '../tables/PayeeDetailsStaticDataTable';
import { PayerAccountsDynamicDataTable } from '../tables/PayerAccountsDynamicDataTable';
import { PayerAccountsStaticDataTable } from '../tables/PayerAccountsStaticDataTable';
import { Transaction } from '../tables/Transaction';

export const tables = [
  Page,
  ContactTable,
  PayeeDetailsDynamicDataTable,
  PayeeDetailsStaticDataTable,
  PayerAccountsDynamicDataTable,
  PayerAccountsStaticDataTable,
  MobileToVpaTable,
  Transaction,
];
