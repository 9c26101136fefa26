import type { Transaction } from '@/db/tables';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { textOf } from '@/platform/json';
import { getNumberFromCommaSeparatedAmount } from '@/platform/text/amounts';

/**
 * Converts a transaction from the server into a row of the ledger. Every column is listed, so a
 * value that is missing in a newer item also empties its column.
 */
export function assignTransactionProperties(item: TxnDetailsItem): Transaction & { id: string } {
  return {
    id: item.transactionId,
    amount: numberOf(item.amount),
    status: valueOf(item.status),
    entryType: valueOf(item.entryType),
    epochTimestamp: numberOf(item.epochTimestamp),
    rewardsCashback: numberOf(item.rewardsCashback),
    payeeVpa: valueOf(item.payeeVpa),
    payeeName: valueOf(item.payeeName),
    payeeBankMaskedAccountNumber: valueOf(item.payeeBankMaskedAccountNumber),
    payerVpa: valueOf(item.payerVpa),
    payerName: valueOf(item.payerName),
    payerBankMaskedAccountNumber: valueOf(item.payerBankMaskedAccountNumber),
    payeeContactNumber: valueOf(item.payeeContactNumber),
    transactionType: valueOf(item.transactionType),
    paymentMethodType: valueOf(item.paymentMethodType),
    payerBankName: valueOf(item.payerBankName),
    payeeBankName: valueOf(item.payeeBankName),
    payeeBankCode: valueOf(item.payeeBankCode),
    payerBankCode: valueOf(item.payerBankCode),
    paymentSource: valueOf(item.paymentSource),
    metadata: metadataOf(item),
  };
}

/** The values that the history shows besides the columns. Fields without a value aren't stored. */
function metadataOf(item: TxnDetailsItem) {
  return {
    currency: item.currency,
    upiReferenceId: item.upiReferenceId,
    remarks: item.remarks,
    failureReason: item.failureReason,
    rewardsCashbackPercent: item.rewardsCashbackPercent,
    payeeVpa: item.payeeVpa,
    payeeName: item.payeeName,
    payeeBankMaskedAccountNumber: item.payeeBankMaskedAccountNumber,
    payerVpa: item.payerVpa,
    payerName: item.payerName,
    payerBankMaskedAccountNumber: item.payerBankMaskedAccountNumber,
    paymentSource: item.paymentSource,
    upiRequestId: item.upiRequestId,
    statusCode: item.statusCode,
    purposeCode: item.purposeCode,
    rewardsCashbackString: item.rewardsCashbackString,
  };
}

/**
 * Returns null for values of other types. Such a value would make storing the whole answer fail,
 * each time that it arrives.
 */
function valueOf<Value extends number | string>(value: Value | undefined): Value | null {
  return typeof value === 'number' || typeof value === 'string' ? value : null;
}

/**
 * Returns null if the value isn't a number. SQLite sorts texts above all numbers, so a payment
 * with a text as its time would stay the newest for ever.
 */
function numberOf(value: number | undefined): number | null {
  const text = textOf(value);
  const number = getNumberFromCommaSeparatedAmount(text);
  return text && Number.isFinite(number) ? number : null;
}
