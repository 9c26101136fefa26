import { real, sqliteTable } from 'drizzle-orm/sqlite-core';
import { DataSyncConstants } from '../columns/DataSyncConstants';
import { MobileToVpaConstants as Column } from '../columns/MobileToVpaConstants';
import { indexesOn, requiredNumber, requiredText, rowId } from '../schema/columnTypes';

/** The payment address behind a mobile number. */
export const MobileToVpaTable = sqliteTable(
  'mobileToVpaTable',
  {
    id: rowId(),
    mobile: requiredText(Column.Mobile),
    vpa: requiredText(Column.VPA),
    lastUpdatedAt: requiredNumber(Column.LastUpdatedAt),
    lastUsedAt: real(Column.LastUsedAt),
    usedFrequency: real(Column.UsedFrequency),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.mobile),
);
