import { real, sqliteTable, text } from 'drizzle-orm/sqlite-core';
import { TransactionSchemaConstants as Column } from '../columns/TransactionSchemaConstants';
import { indexesOn, json, rowId } from '../schema/columnTypes';

/** The user's ledger. The row id is the server's transaction id. */
export const Transaction = sqliteTable(
  Column.TableName,
  {
    id: rowId(),
    /** Rupees. */
    amount: real(Column.Amount),
    status: text(Column.Status),
    entryType: text(Column.EntryType),
    epochTimestamp: real(Column.EpochTimestamp),
    rewardsCashback: real(Column.RewardsCashback),
    payeeVpa: text(Column.PayeeVpa),
    payeeName: text(Column.PayeeName),
    payeeBankMaskedAccountNumber: text(Column.PayeeBankMaskedAccountNumber),
    payerVpa: text(Column.PayerVpa),
    payerName: text(Column.PayerName),
    payerBankMaskedAccountNumber: text(Column.PayerBankMaskedAccountNumber),
    payeeContactNumber: text(Column.PayeeContactNumber),
    paymentMethodType: text(Column.PaymentMethod),
    payerBankName: text(Column.PayerBankName),
    payerBankCode: text(Column.PayerBankCode),
    payeeBankName: text(Column.PayeeBankName),
    payeeBankCode: text(Column.PayeeBankCode),
    transactionType: text(Column.TransactionType),
    metadata: json<Record<string, unknown>>(Column.Metadata),
    paymentSource: text(Column.PaymentSource),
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
