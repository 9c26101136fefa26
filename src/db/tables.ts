import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import type { BankStatusType, PayerAccountStaticSyncItem } from '@/network/wire/dataSync';
import type { PageResponse } from '@/network/wire/page';
import {
  ContactSchemaConstants as ContactTableColumn,
  ContactStatusUtils,
  DataSyncConstants,
  MobileToVpaConstants as MobileToVpaTableColumn,
  PageSchemaConstants as Column,
  PayeeDetailsConstants as PayeeDetailsStaticDataTableColumn,
  PayeeDetailsConstants as PayeeDetailsDynamicDataTableColumn,
  PayerAccountConstants as PayerAccountsStaticDataTableColumn,
  PayerAccountConstants as PayerAccountsDynamicDataTableColumn,
  TransactionSchemaConstants as TransactionColumn,
} from './columns';
import {
  flag,
  indexesOn,
  json,
  requiredFlag,
  requiredJson,
  requiredNumber,
  requiredText,
  rowId,
} from './columnTypes';

/** Server pages as they were last fetched. */
export const Page = sqliteTable(
  'page',
  {
    id: rowId(),
    updatedAt: requiredNumber(Column.UpdatedAt),
    /** The path without its query. */
    url: requiredText(Column.URL),
    requestContext: json<Record<string, unknown>>(Column.RequestContext),
    queryParams: text(Column.QueryParams),
    /** Milliseconds, as the page gave them. */
    softTtl: real(Column.SoftTTL),
    hardTtl: real(Column.HardTTL),
    backTtl: real(Column.BackTTL),
    data: requiredJson<PageResponse>(Column.Data),
    dirty: requiredFlag(Column.Dirty),
  },
  (table) => indexesOn(table.url),
);

/** The phone's contacts, one row for each number. The native contacts module writes them. */
export const ContactTable = sqliteTable(
  'contact',
  {
    id: rowId(),
    number: requiredText(ContactTableColumn.number),
    displayName: requiredText(ContactTableColumn.displayName),
    photoUri: text(ContactTableColumn.photoUri),
    updatedAt: real(ContactTableColumn.updatedAt),
    syncedAt: real(ContactTableColumn.syncedAt),
    isWhitelisted: flag(ContactTableColumn.isWhitelisted),
    /** Bits of `ContactStatus`. */
    status: real(ContactTableColumn.status),
    metadata: json<{ kvUserId?: string }>(ContactTableColumn.metadata),
    /** The form of the number that the server knows. */
    sanitizedNumber: text(ContactTableColumn.sanitizedNumber),
  },
  (table) => indexesOn(table.number, table.displayName),
);

/** A row of the phone's contacts with what follows from it. */
export function toContact(row: typeof ContactTable.$inferSelect) {
  return {
    ...row,
    isActive: ContactStatusUtils.isActive(row.status),
    isDeleted: ContactStatusUtils.isDeleted(row.status),
    name: row.displayName.trim(),
  };
}

/** The user's ledger. The row id is the server's transaction id. */
export const Transaction = sqliteTable(
  TransactionColumn.TableName,
  {
    id: rowId(),
    /** Rupees. */
    amount: real(TransactionColumn.Amount),
    status: text(TransactionColumn.Status),
    entryType: text(TransactionColumn.EntryType),
    epochTimestamp: real(TransactionColumn.EpochTimestamp),
    rewardsCashback: real(TransactionColumn.RewardsCashback),
    payeeVpa: text(TransactionColumn.PayeeVpa),
    payeeName: text(TransactionColumn.PayeeName),
    payeeBankMaskedAccountNumber: text(TransactionColumn.PayeeBankMaskedAccountNumber),
    payerVpa: text(TransactionColumn.PayerVpa),
    payerName: text(TransactionColumn.PayerName),
    payerBankMaskedAccountNumber: text(TransactionColumn.PayerBankMaskedAccountNumber),
    payeeContactNumber: text(TransactionColumn.PayeeContactNumber),
    paymentMethodType: text(TransactionColumn.PaymentMethod),
    payerBankName: text(TransactionColumn.PayerBankName),
    payerBankCode: text(TransactionColumn.PayerBankCode),
    payeeBankName: text(TransactionColumn.PayeeBankName),
    payeeBankCode: text(TransactionColumn.PayeeBankCode),
    transactionType: text(TransactionColumn.TransactionType),
    metadata: json<Record<string, unknown>>(TransactionColumn.Metadata),
    paymentSource: text(TransactionColumn.PaymentSource),
  },
  (table) =>
    indexesOn(
      table.status,
      table.entryType,
      table.epochTimestamp,
      table.rewardsCashback,
      table.payeeName,
      table.payeeBankMaskedAccountNumber,
      table.payerName,
      table.payerBankMaskedAccountNumber,
      table.payeeContactNumber,
      table.paymentMethodType,
      table.payerBankName,
      table.payeeBankName,
      table.transactionType,
      table.paymentSource,
    ),
);

/** What is known of a transaction. The server may have left any of it out. */
export type Transaction = Partial<typeof Transaction.$inferSelect>;

/** What lasts about a payee. */
export const PayeeDetailsStaticDataTable = sqliteTable(
  'payeeDetailsStaticDataTable',
  {
    id: rowId(),
    lastUpdatedAt: requiredNumber(PayeeDetailsStaticDataTableColumn.LastUpdatedAt),
    lastUsedAt: real(PayeeDetailsStaticDataTableColumn.LastUsedAt),
    vpa: requiredText(PayeeDetailsStaticDataTableColumn.VPA),
    name: requiredText(PayeeDetailsStaticDataTableColumn.Name),
    /** Merchant category; "0000" is a person. */
    mcc: requiredText(PayeeDetailsStaticDataTableColumn.MCC),
    mobile: real(PayeeDetailsStaticDataTableColumn.Mobile),
    merchantVerified: requiredFlag(PayeeDetailsStaticDataTableColumn.MerchantVerified),
    paymentMethodFilters: requiredJson<string[]>(
      PayeeDetailsStaticDataTableColumn.PaymentMethodFilter,
    ),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: requiredNumber(DataSyncConstants.SoftTTL),
    hardTTL: requiredNumber(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.vpa),
);

/** What changes about a payee: the health of the bank. */
export const PayeeDetailsDynamicDataTable = sqliteTable(
  'payeeDetailsDynamicDataTable',
  {
    id: rowId(),
    successRate: requiredNumber(PayeeDetailsDynamicDataTableColumn.SuccessRate),
    vpa: requiredText(PayeeDetailsDynamicDataTableColumn.VPA),
    bankStatusType: json<BankStatusType>(PayeeDetailsDynamicDataTableColumn.BankStatusType),
    lastUpdatedAt: requiredNumber(PayeeDetailsDynamicDataTableColumn.LastUpdatedAt),
    lastUsedAt: real(PayeeDetailsDynamicDataTableColumn.LastUsedAt),
    usedFrequency: real(PayeeDetailsDynamicDataTableColumn.UsedFrequency),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.vpa),
);

/** The lasting half of the user's bank accounts. */
export const PayerAccountsStaticDataTable = sqliteTable(
  'payerAccountsStaticDataTable',
  {
    id: rowId(),
    lastUpdatedAt: requiredNumber(PayerAccountsStaticDataTableColumn.LastUpdatedAt),
    bankAccountUniqueId: requiredText(PayerAccountsStaticDataTableColumn.BankAccountUniqueId),
    accountId: text(PayerAccountsStaticDataTableColumn.AccountId),
    bankCode: requiredText(PayerAccountsStaticDataTableColumn.BankCode),
    bankName: requiredText(PayerAccountsStaticDataTableColumn.BankName),
    bankAccountType: requiredJson<NonNullable<PayerAccountStaticSyncItem['bankAccountType']>>(
      PayerAccountsStaticDataTableColumn.BankAccountType,
    ),
    cbcCardId: text(PayerAccountsStaticDataTableColumn.CbcCardId),
    cardId: text(PayerAccountsStaticDataTableColumn.CardId),
    maskedAccountNumber: requiredText(PayerAccountsStaticDataTableColumn.MaskedAccountNumber),
    upiPinLength: requiredNumber(PayerAccountsStaticDataTableColumn.UpiPinLength),
    merchantDefault: requiredFlag(PayerAccountsStaticDataTableColumn.MerchantDefault),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
    bankAccountSubType: text(PayerAccountsStaticDataTableColumn.BankAccountSubType).$type<
      NonNullable<PayerAccountStaticSyncItem['bankAccountSubType']>
    >(),
  },
  (table) => indexesOn(table.bankAccountUniqueId),
);

/** The changing half of the user's bank accounts. */
export const PayerAccountsDynamicDataTable = sqliteTable(
  'payerAccountsDynamicDataTable',
  {
    id: rowId(),
    bankAccountUniqueId: requiredText(PayerAccountsDynamicDataTableColumn.BankAccountUniqueId),
    disableReason: text(PayerAccountsDynamicDataTableColumn.DisableReason),
    enabled: requiredFlag(PayerAccountsDynamicDataTableColumn.Enabled),
    lastUpdatedAt: requiredNumber(PayerAccountsDynamicDataTableColumn.LastUpdatedAt),
    lastUsedAt: requiredNumber(PayerAccountsDynamicDataTableColumn.LastUsedAt),
    linked: requiredFlag(PayerAccountsDynamicDataTableColumn.Linked),
    primary: requiredFlag(PayerAccountsDynamicDataTableColumn.Primary),
    successRate: requiredNumber(PayerAccountsDynamicDataTableColumn.SuccessRate),
    bankStatus: requiredJson<BankStatusType>(PayerAccountsDynamicDataTableColumn.BankStatus),
    upiPinSet: requiredFlag(PayerAccountsDynamicDataTableColumn.UpiPinSet),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.bankAccountUniqueId),
);

/** The payment address behind a mobile number. */
export const MobileToVpaTable = sqliteTable(
  'mobileToVpaTable',
  {
    id: rowId(),
    mobile: requiredText(MobileToVpaTableColumn.Mobile),
    vpa: requiredText(MobileToVpaTableColumn.VPA),
    lastUpdatedAt: requiredNumber(MobileToVpaTableColumn.LastUpdatedAt),
    lastUsedAt: real(MobileToVpaTableColumn.LastUsedAt),
    usedFrequency: real(MobileToVpaTableColumn.UsedFrequency),
    digest: requiredText(DataSyncConstants.Digest),
    softTTL: real(DataSyncConstants.SoftTTL),
    hardTTL: real(DataSyncConstants.HardTTL),
  },
  (table) => indexesOn(table.mobile),
);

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
