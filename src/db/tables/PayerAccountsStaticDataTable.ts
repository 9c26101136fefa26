import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import type { PayerAccountStaticSyncItem } from '@/network/wire/DataSyncResponse';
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

/** The lasting half of the user's bank accounts. */
export const PayerAccountsStaticDataTable = sqliteTable(
  'payerAccountsStaticDataTable',
  {
    id: rowId(),
    lastUpdatedAt: requiredNumber(Column.LastUpdatedAt),
    bankAccountUniqueId: requiredText(Column.BankAccountUniqueId),
    accountId: text(Column.AccountId),
    bankCode: requiredText(Column.BankCode),
    bankName: requiredText(Column.BankName),
    bankAccountType: requiredJson<NonNullable<PayerAccountStaticSyncItem['bankAccountType']>>(
      Column.BankAccountType,
    ),
    cbcCardId: text(Column.CbcCardId),
    cardId: text(Column.CardId),
    maskedAccountNumber: requiredText(Column.MaskedAccountNumber),
    upiPinLength: requiredNumber(Column.UpiPinLength),
    merchantDefault: requiredFlag(Column.MerchantDefault),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
    bankAccountSubType: text(Column.BankAccountSubType).$type<
      NonNullable<PayerAccountStaticSyncItem['bankAccountSubType']>
    >(),
  },
  (table) => indexesOn(table.bankAccountUniqueId),
);
