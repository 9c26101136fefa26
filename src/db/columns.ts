import { sameText } from '@/platform/text/sameText';

// The names of the columns, and the values that some of them can have. They are separate from the
// tables, because those import the query library.

export const PageSchemaConstants = {
  UpdatedAt: 'updated_at',
  URL: 'url',
  SoftTTL: 'soft_ttl',
  HardTTL: 'hard_ttl',
  BackTTL: 'back_ttl',
  Data: 'data',
  RequestContext: 'request_context',
  QueryParams: 'query_params',
  Dirty: 'dirty',
} as const;

export const ContactSchemaConstants = sameText(
  'number',
  'displayName',
  'photoUri',
  'updatedAt',
  'syncedAt',
  'isWhitelisted',
  'status',
  'metadata',
  'sanitizedNumber',
);

/** The bits of a contact's status. */
export const ContactStatus = { ACTIVE: 1, DELETED: 2 } as const;

export const ContactStatusUtils = {
  isActive: (status: number | null) => has(status, ContactStatus.ACTIVE),
  isDeleted: (status: number | null) => has(status, ContactStatus.DELETED),
};

function has(status: number | null, flag: number): boolean {
  return ((status ?? 0) & flag) === flag;
}

export const TransactionSchemaConstants = {
  TableName: 'transaction',
  Amount: 'amount',
  Status: 'status',
  EntryType: 'entryType',
  EpochTimestamp: 'epochTimestamp',
  RewardsCashback: 'rewardsCashback',
  PayeeVpa: 'payeeVpa',
  PayeeName: 'payeeName',
  PayeeBankMaskedAccountNumber: 'payeeBankMaskedAccountNumber',
  PayerVpa: 'payerVpa',
  PayerName: 'payerName',
  PayerBankMaskedAccountNumber: 'payerBankMaskedAccountNumber',
  PayeeContactNumber: 'payeeContactNumber',
  PaymentMethod: 'paymentMethodType',
  PayerBankName: 'payerBankName',
  PayerBankCode: 'payerBankCode',
  PayeeBankName: 'payeeBankName',
  PayeeBankCode: 'payeeBankCode',
  TransactionType: 'transactionType',
  Metadata: 'metadata',
  PaymentSource: 'paymentSource',
} as const;

/** The possible outcomes of a transaction. */
export const txnStatus = {
  success: 'SUCCESS',
  failed: 'FAILED',
  pending: 'PENDING',
  requested: 'REQUESTED',
  declined: 'DECLINED',
  expired: 'EXPIRED',
} as const;
export type txnStatus = (typeof txnStatus)[keyof typeof txnStatus];

/** The direction of a transaction, as the user sees it. */
export const entryType = {
  credit: 'CREDIT',
  debit: 'DEBIT',
  requested: 'REQUESTED',
  selfPay: 'SELF_PAY',
} as const;
export type entryType = (typeof entryType)[keyof typeof entryType];

/** The payee's name in a transfer between the user's own accounts. */
export const SELF_PAY = 'Self pay';

/** The origin of a transaction. Recharges and bill payments have "BILLS". */
export const PaymentSource = { BILLS: 'BILLS' } as const;
export type PaymentSource = keyof typeof PaymentSource;

/** The columns that all tables with synced data have. */
export const DataSyncConstants = {
  Digest: 'digest',
  SoftTTL: 'softTTL',
  HardTTL: 'hardTTL',
} as const;

export const PayeeDetailsConstants = {
  VPA: 'vpa',
  Name: 'name',
  MCC: 'mcc',
  Mobile: 'mobile',
  MerchantVerified: 'merchantVerified',
  PaymentMethodFilter: 'paymentMethodFilter',
  LastUpdatedAt: 'lastUpdatedAt',
  LastUsedAt: 'lastUsedAt',
  UsedFrequency: 'usedFrequency',
  SuccessRate: 'successRate',
  BankStatusType: 'bankStatusType',
} as const;

export const PayerAccountConstants = {
  BankAccountUniqueId: 'bankAccountUniqueId',
  AccountId: 'accountId',
  BankCode: 'bankCode',
  BankName: 'bankName',
  BankAccountType: 'bankAccountType',
  CbcCardId: 'cbcCardId',
  CardId: 'cardId',
  MaskedAccountNumber: 'maskedAccountNumber',
  UpiPinLength: 'upiPinLength',
  MerchantDefault: 'merchantDefault',
  Linked: 'linked',
  Primary: 'primary',
  UpiPinSet: 'upiPinSet',
  DisableReason: 'disableReason',
  Enabled: 'enabled',
  BankStatus: 'bankStatus',
  LastUpdatedAt: 'lastUpdatedAt',
  SuccessRate: 'successRate',
  LastUsedAt: 'lastUsedAt',
  BankAccountSubType: 'bankAccountSubType',
} as const;

export const MobileToVpaConstants = {
  Mobile: 'mobile',
  VPA: 'vpa',
  LastUpdatedAt: 'lastUpdatedAt',
  LastUsedAt: 'lastUsedAt',
  UsedFrequency: 'usedFrequency',
} as const;
