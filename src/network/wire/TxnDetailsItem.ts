/** One transaction of the user's ledger, as the server sends it. */
export interface TxnDetailsItem {
  transactionId: string;
  /** Rupees. */
  amount?: number;
  currency?: string;
  status?: string;
  /** "CREDIT" when money came in; the other party is then the payer. */
  entryType?: string;
  epochTimestamp?: number;
  /** "MANDATE" marks an autopay transaction. */
  transactionType?: string;
  paymentMethodType?: string;
  paymentSource?: string;
  payeeVpa?: string;
  payeeName?: string;
  payeeContactNumber?: string;
  payeeBankMaskedAccountNumber?: string;
  payeeBankName?: string;
  payeeBankCode?: string;
  payerVpa?: string;
  payerName?: string;
  payerBankMaskedAccountNumber?: string;
  payerBankName?: string;
  payerBankCode?: string;
  rewardsCashback?: number;
  rewardsCashbackPercent?: number;
  /** A ready text. */
  rewardsCashbackString?: string;
  remarks?: string;
  failureReason?: string;
  statusCode?: string;
  purposeCode?: string;
  upiReferenceId?: string;
  upiRequestId?: string;
}
