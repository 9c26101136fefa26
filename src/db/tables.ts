/*
 * Declares the app's local SQLite tables with Drizzle and the row types that follow from them. The
 * property names are what queries and inferred types use, while the constants from `./columns`
 * supply the names in the database, so the two can differ, as in `paymentMethodType` and
 * `TransactionColumn.PaymentMethod`. Data on payees and on the user's bank accounts is split into
 * a static and a dynamic table. No foreign key is declared between the halves: they are matched by
 * equal `vpa` or equal `bankAccountUniqueId`. A contact row passes through `toContact` to gain its
 * derived values, and `tables` gathers the table objects into one list.
 */
import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import type { BankAccountSubType, BankAccountType, BankStatusType } from '@/network/wire/dataSync';
import type { PageResponse } from '@/network/wire/page';
import {
  ContactSchemaConstants as ContactColumn,
  ContactStatusUtils,
  DataSyncConstants as SyncColumn,
  MobileToVpaConstants as MobileColumn,
  PageSchemaConstants as PageColumn,
  PayeeDetailsConstants as PayeeColumn,
  PayerAccountConstants as PayerColumn,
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
    updatedAt: requiredNumber(PageColumn.UpdatedAt),
    /** The path without its query. */
    url: requiredText(PageColumn.URL),
    requestContext: json<Record<string, unknown>>(PageColumn.RequestContext),
    queryParams: text(PageColumn.QueryParams),
    /** The lifetimes in milliseconds, as the server has given them. */
    softTtl: real(PageColumn.SoftTTL),
    hardTtl: real(PageColumn.HardTTL),
    backTtl: real(PageColumn.BackTTL),
    data: requiredJson<PageResponse>(PageColumn.Data),
    dirty: requiredFlag(PageColumn.Dirty),
  },
  (table) => indexesOn(table.url),
);

/** The phone's contacts, one row for each number. The native contacts module writes them. */
export const ContactTable = sqliteTable(
  'contact',
  {
    id: rowId(),
    number: requiredText(ContactColumn.number),
    displayName: requiredText(ContactColumn.displayName),
    photoUri: text(ContactColumn.photoUri),
    updatedAt: real(ContactColumn.updatedAt),
    syncedAt: real(ContactColumn.syncedAt),
    isWhitelisted: flag(ContactColumn.isWhitelisted),
    /** Bits of `ContactStatus`. */
    status: real(ContactColumn.status),
    metadata: json<{ kvUserId?: string }>(ContactColumn.metadata),
    /** The number in the form that the server knows. */
    sanitizedNumber: text(ContactColumn.sanitizedNumber),
  },
  (table) => indexesOn(table.number, table.displayName),
);

/**
 * Converts a row of the phone's contacts into a contact, with the values that are derived from the
 * row.
 */
export function toContact(row: typeof ContactTable.$inferSelect) {
  // The spread copies the row, so the caller's object stays unchanged and `displayName` keeps its
  // spaces: " Asha " gives the `name` "Asha", and a display name of spaces alone gives an empty
  // `name`. The derived values come after the spread, so they would win over a column of the same
  // name. `status` may be null and is handed on as it is, which leaves that case to
  // `ContactStatusUtils`. Both flags are worked out once, here. If `status` is changed later on
  // the returned object, they don't follow, and the row has to be converted again.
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
    /** The amount in rupees. */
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

/** The known fields of a transaction. The server may have left out any of them. */
export type Transaction = Partial<typeof Transaction.$inferSelect>;

/** Details about payees that rarely change. */
export const PayeeDetailsStaticDataTable = sqliteTable(
  'payeeDetailsStaticDataTable',
  {
    id: rowId(),
    lastUpdatedAt: requiredNumber(PayeeColumn.LastUpdatedAt),
    lastUsedAt: real(PayeeColumn.LastUsedAt),
    vpa: requiredText(PayeeColumn.VPA),
    name: requiredText(PayeeColumn.Name),
    /** The merchant category code. People have "0000". */
    mcc: requiredText(PayeeColumn.MCC),
    mobile: real(PayeeColumn.Mobile),
    merchantVerified: requiredFlag(PayeeColumn.MerchantVerified),
    paymentMethodFilters: requiredJson<string[]>(PayeeColumn.PaymentMethodFilter),
    digest: requiredText(SyncColumn.Digest),
    softTTL: requiredNumber(SyncColumn.SoftTTL),
    hardTTL: requiredNumber(SyncColumn.HardTTL),
  },
  (table) => indexesOn(table.vpa),
);

/** Details about payees that change often: how well their bank works. */
export const PayeeDetailsDynamicDataTable = sqliteTable(
  'payeeDetailsDynamicDataTable',
  {
    id: rowId(),
    successRate: requiredNumber(PayeeColumn.SuccessRate),
    vpa: requiredText(PayeeColumn.VPA),
    bankStatusType: json<BankStatusType>(PayeeColumn.BankStatusType),
    lastUpdatedAt: requiredNumber(PayeeColumn.LastUpdatedAt),
    lastUsedAt: real(PayeeColumn.LastUsedAt),
    usedFrequency: real(PayeeColumn.UsedFrequency),
    digest: requiredText(SyncColumn.Digest),
    softTTL: real(SyncColumn.SoftTTL),
    hardTTL: real(SyncColumn.HardTTL),
  },
  (table) => indexesOn(table.vpa),
);

/** Details about the user's bank accounts that rarely change. */
export const PayerAccountsStaticDataTable = sqliteTable(
  'payerAccountsStaticDataTable',
  {
    id: rowId(),
    lastUpdatedAt: requiredNumber(PayerColumn.LastUpdatedAt),
    bankAccountUniqueId: requiredText(PayerColumn.BankAccountUniqueId),
    accountId: text(PayerColumn.AccountId),
    bankCode: requiredText(PayerColumn.BankCode),
    bankName: requiredText(PayerColumn.BankName),
    bankAccountType: requiredJson<BankAccountType>(PayerColumn.BankAccountType),
    cbcCardId: text(PayerColumn.CbcCardId),
    cardId: text(PayerColumn.CardId),
    maskedAccountNumber: requiredText(PayerColumn.MaskedAccountNumber),
    upiPinLength: requiredNumber(PayerColumn.UpiPinLength),
    merchantDefault: requiredFlag(PayerColumn.MerchantDefault),
    digest: requiredText(SyncColumn.Digest),
    softTTL: real(SyncColumn.SoftTTL),
    hardTTL: real(SyncColumn.HardTTL),
    bankAccountSubType: text(PayerColumn.BankAccountSubType).$type<BankAccountSubType>(),
  },
  (table) => indexesOn(table.bankAccountUniqueId),
);

/** Details about the user's bank accounts that change often. */
export const PayerAccountsDynamicDataTable = sqliteTable(
  'payerAccountsDynamicDataTable',
  {
    id: rowId(),
    bankAccountUniqueId: requiredText(PayerColumn.BankAccountUniqueId),
    disableReason: text(PayerColumn.DisableReason),
    enabled: requiredFlag(PayerColumn.Enabled),
    lastUpdatedAt: requiredNumber(PayerColumn.LastUpdatedAt),
    lastUsedAt: requiredNumber(PayerColumn.LastUsedAt),
    linked: requiredFlag(PayerColumn.Linked),
    primary: requiredFlag(PayerColumn.Primary),
    successRate: requiredNumber(PayerColumn.SuccessRate),
    bankStatus: requiredJson<BankStatusType>(PayerColumn.BankStatus),
    upiPinSet: requiredFlag(PayerColumn.UpiPinSet),
    digest: requiredText(SyncColumn.Digest),
    softTTL: real(SyncColumn.SoftTTL),
    hardTTL: real(SyncColumn.HardTTL),
  },
  (table) => indexesOn(table.bankAccountUniqueId),
);

/** The UPI address of each known mobile number. */
export const MobileToVpaTable = sqliteTable(
  'mobileToVpaTable',
  {
    id: rowId(),
    mobile: requiredText(MobileColumn.Mobile),
    vpa: requiredText(MobileColumn.VPA),
    lastUpdatedAt: requiredNumber(MobileColumn.LastUpdatedAt),
    lastUsedAt: real(MobileColumn.LastUsedAt),
    usedFrequency: real(MobileColumn.UsedFrequency),
    digest: requiredText(SyncColumn.Digest),
    softTTL: real(SyncColumn.SoftTTL),
    hardTTL: real(SyncColumn.HardTTL),
  },
  (table) => indexesOn(table.mobile),
);

/**
 * The list holds the table objects themselves, not their names or rows, and here `Transaction` is
 * the table, not the type of the same name. Nothing ties the list to the exports above, so a new
 * table has to be added by hand, and the compiler doesn't report one that is left out. No
 * definition above refers to another table, so the schema itself asks for no particular order. The
 * column types are kept as a union of the eight tables, so code that loops over the list can rely
 * only on what they share, such as `id`.
 */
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
