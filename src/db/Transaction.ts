import type { TxnDetailsItem } from '@/network/wire/TxnDetailsItem';

type Column =
  | 'amount'
  | 'status'
  | 'entryType'
  | 'epochTimestamp'
  | 'rewardsCashback'
  | 'payeeVpa'
  | 'payeeName'
  | 'payeeBankMaskedAccountNumber'
  | 'payerVpa'
  | 'payerName'
  | 'payerBankMaskedAccountNumber'
  | 'payeeContactNumber'
  | 'transactionType'
  | 'paymentMethodType'
  | 'payerBankName'
  | 'payeeBankName'
  | 'payeeBankCode'
  | 'payerBankCode'
  | 'paymentSource';

/** A row of the ledger that the phone keeps. The server may have left any column out. */
export type Transaction = { [Name in Column]?: TxnDetailsItem[Name] | null };
