import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import type { BankStatusType } from '@/network/vocabulary/BankStatusType';
import { DataSyncConstants } from '../columns/DataSyncConstants';
import { PayerAccountConstants as Column } from '../columns/PayerAccountConstants';
import {
  indexesOn,
  requiredFlag,
  requiredJson,
  requiredNumber,
  requiredText,
  rowId,
} from '../schema/columnTypes';

/** The changing half of the user's bank accounts. */
export const PayerAccountsDynamicDataTable = sqliteTable(
  'payerAccountsDynamicDataTable',
  {
    id: rowId(),
    bankAccountUniqueId: requiredText(Column.BankAccountUniqueId),
    disableReason: text(Column.DisableReason),
    enabled: requiredFlag(Column.Enabled),
    lastUpdatedAt: requiredNumber(Column.LastUpdatedAt),
    lastUsedAt: requiredNumber(Column.LastUsedAt),
    linked: requiredFlag(Column.Linked),
    primary: requiredFlag(Column.Primary),
    successRate: requiredNumber(Column.SuccessRate),
    bankStatus: requiredJson<BankStatusType>(Column.BankStatus),
    upiPinSet: requiredFlag(Column.UpiPinSet),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.bankAccountUniqueId),
);
