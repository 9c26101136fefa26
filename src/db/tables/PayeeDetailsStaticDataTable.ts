import { real, sqliteTable } from 'drizzle-orm/sqlite-core';
import { DataSyncConstants } from '../columns/DataSyncConstants';
import { PayeeDetailsConstants as Column } from '../columns/PayeeDetailsConstants';
import {
  indexesOn,
  requiredFlag,
  requiredJson,
  requiredNumber,
  requiredText,
  rowId,
} from '../schema/columnTypes';

/** What lasts about a payee. */
export const PayeeDetailsStaticDataTable = sqliteTable(
  'payeeDetailsStaticDataTable',
  {
    id: rowId(),
    lastUpdatedAt: requiredNumber(Column.LastUpdatedAt),
    lastUsedAt: real(Column.LastUsedAt),
    vpa: requiredText(Column.VPA),
    name: requiredText(Column.Name),
    /** Merchant category; "0000" is a person. */
    mcc: requiredText(Column.MCC),
    mobile: real(Column.Mobile),
    merchantVerified: requiredFlag(Column.MerchantVerified),
    paymentMethodFilters: requiredJson<string[]>(Column.PaymentMethodFilter),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: requiredNumber(DataSyncConstants.SoftTTL),
    hardTTL: requiredNumber(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.vpa),
);
