import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { textOf } from '@/platform/json';
import { getNumberFromCommaSeparatedAmount } from '@/platform/text/amounts';
import type { Transaction } from './tables';

/**
 * A transaction of the server as a row of the ledger. Every column is named: what a newer item lacks
 * empties its column.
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

/** What the history shows beside the columns. A field without a value is left out of its text. */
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

/** A value of another kind would keep the whole answer out of the ledger, each time that it comes. */
function valueOf<Value extends number | string>(value: Value | undefined): Value | null {
  return typeof value === 'number' || typeof value === 'string' ? value : null;
}

/** Texts sort above all numbers: a payment with one for its time would stay the newest for ever. */
function numberOf(value: number | undefined): number | null {
  const text = textOf(value);
  const number = getNumberFromCommaSeparatedAmount(text);
  return text && Number.isFinite(number) ? number : null;
}
