import type { TxnDetailsItem } from '@/network/wire/dataSync';
import type { Transaction } from './tables';

/**
 * A transaction of the server as a row of the ledger. Every column is named: what a newer item lacks
 * empties its column.
 */
export function assignTransactionProperties(item: TxnDetailsItem): Transaction & { id: string } {
  return {
    id: item.transactionId,
    amount: item.amount ?? null,
    status: item.status ?? null,
    entryType: item.entryType ?? null,
    epochTimestamp: item.epochTimestamp ?? null,
    rewardsCashback: item.rewardsCashback ?? null,
    payeeVpa: item.payeeVpa ?? null,
    payeeName: item.payeeName ?? null,
    payeeBankMaskedAccountNumber: item.payeeBankMaskedAccountNumber ?? null,
    payerVpa: item.payerVpa ?? null,
    payerName: item.payerName ?? null,
    payerBankMaskedAccountNumber: item.payerBankMaskedAccountNumber ?? null,
    payeeContactNumber: item.payeeContactNumber ?? null,
    transactionType: item.transactionType ?? null,
    paymentMethodType: item.paymentMethodType ?? null,
    payerBankName: item.payerBankName ?? null,
    payeeBankName: item.payeeBankName ?? null,
    payeeBankCode: item.payeeBankCode ?? null,
    payerBankCode: item.payerBankCode ?? null,
    paymentSource: item.paymentSource ?? null,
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
