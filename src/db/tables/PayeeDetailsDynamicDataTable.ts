import { real, sqliteTable } from 'drizzle-orm/sqlite-core';
import type { BankStatusType } from '@/network/vocabulary/BankStatusType';
import { DataSyncConstants } from '../columns/DataSyncConstants';
import { PayeeDetailsConstants as Column } from '../columns/PayeeDetailsConstants';
import { indexesOn, json, requiredNumber, requiredText, rowId } from '../schema/columnTypes';

/** What changes about a payee: the health of the bank. */
export const PayeeDetailsDynamicDataTable = sqliteTable(
  'payeeDetailsDynamicDataTable',
  {
    id: rowId(),
    successRate: requiredNumber(Column.SuccessRate),
    vpa: requiredText(Column.VPA),
    bankStatusType: json<BankStatusType>(Column.BankStatusType),
    lastUpdatedAt: requiredNumber(Column.LastUpdatedAt),
    lastUsedAt: real(Column.LastUsedAt),
    usedFrequency: real(Column.UsedFrequency),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.vpa),
);
