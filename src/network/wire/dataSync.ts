import { sameText } from '@/platform/text/sameText';

/** Kinds of data that the app stores, and updates with its page fetches and action calls. */
export const DataSyncType = sameText(
  'KVUPI__PAYER_ACCOUNT_STATIC',
  'KVUPI__PAYER_ACCOUNT_DYNAMIC',
  'KVUPI__PAYEE_DETAILS_STATIC',
  'KVUPI__PAYEE_DETAILS_DYNAMIC',
  'KVUPI__PHONE_TO_VPA',
  'KVUPI__TRANSACTION',
  'KVUPI__TRANSACTION_AVAILABILITY',
  'KVUPI__UPI_LITE_DETAIL',
  'KVCBC__WHITELISTED_CONTACTS',
  'KVUPI__USER_INTENT',
);

export type DataSyncType = keyof typeof DataSyncType;

/** Describes the app's copy of some data, so that the server only sends what has changed. */
interface HeldCopy {
  /** The server's digest of the copy. Missing if the app has no copy. */
  digest?: string;
  /** The app has no copy that is still valid. */
  mandatory?: boolean;
}

/** The digest of one stored bank account. */
export interface BankAccountDigest {
  bankAccountUniqueId: string;
  digest: string;
}

interface AskedFields {
  /** If `mandatory` is set and there is no list, the app needs the data of all accounts. */
  KVUPI__PAYER_ACCOUNT_STATIC: { bankAccounts?: BankAccountDigest[]; mandatory?: boolean };
  KVUPI__PAYER_ACCOUNT_DYNAMIC: { bankAccounts?: BankAccountDigest[]; mandatory?: boolean };
  KVUPI__PAYEE_DETAILS_STATIC: HeldCopy & { paymentAddress: string };
  KVUPI__PAYEE_DETAILS_DYNAMIC: HeldCopy & { paymentAddress: string };
  KVUPI__PHONE_TO_VPA: HeldCopy & { mobileNumber: string };
  KVUPI__TRANSACTION: {
    /** The kind of client. */
    from: string;
    limit: number;
    policy: TransactionPolicyType;
    /** Missing if the app asks for the transactions in `transactionIds`. */
    orderBy?: OrderByType;
    /** Only request newer transactions. In epoch milliseconds. */
    fromTimestampMilli?: number;
    /** Only request older transactions. In epoch milliseconds. */
    toTimestampMilli?: number;
    transactionIds?: string[];
  };
  KVUPI__UPI_LITE_DETAIL: { mandatory: true };
  KVCBC__WHITELISTED_CONTACTS: {
    /** The user's own number, or "" if it is unknown. */
    phoneNo: string;
  };
  KVUPI__USER_INTENT: { mandatory: true };
}

/** `RECONCILIATION` requests the current state of certain transactions. */
export type TransactionPolicyType = 'FRESH' | 'RECONCILIATION';

/** `DESC` requests older transactions, `ASC` newer ones. */
export type OrderByType = 'DESC' | 'ASC';

/** Part of a page fetch or an action call. Requests data that the app keeps a copy of. */
export type DataSyncRequest<Type extends DataSyncType = DataSyncType> = {
  [T in Type & keyof AskedFields]: { type: T } & AskedFields[T];
}[Type & keyof AskedFields];

/** Says whether an entry has changed, and how long it is valid. */
interface SyncState {
  /** The server was able to provide this entry. */
  dataSyncStatus?: boolean;
  /** The entry differs from the app's copy, so its fields contain new data. */
  hasDataChanged?: boolean;
  digest?: string;
  /** Milliseconds from now after which the app should request the entry again. */
  softTTL?: number;
  /** Milliseconds from now after which the app must request the entry again. */
  hardTTL?: number;
}

/** `CREDIT` is a credit account on UPI. */
export const BankAccountType = sameText('CREDIT', 'SAVINGS', 'OTHERS');
export type BankAccountType = keyof typeof BankAccountType;

/** Kinds of credit account. */
export const BankAccountSubType = sameText('AXIS_UNSECURED', 'UPSWING_SECURED');
export type BankAccountSubType = keyof typeof BankAccountSubType;

/** The data of one of the user's bank accounts that rarely changes. */
export interface PayerAccountStaticSyncItem extends SyncState {
  bankAccountUniqueId: string;
  bankName?: string;
  accountId?: string;
  bankCode?: string;
  bankAccountType?: BankAccountType;
  bankAccountSubType?: BankAccountSubType;
  cbcCardId?: string;
  cardId?: string;
  maskedAccountNumber?: string;
  upiPinLength?: number;
  merchantDefault?: boolean;
}

/** The data of a bank account that changes often. */
export interface PayerAccountDynamicSyncItem extends SyncState {
  bankAccountUniqueId: string;
  enabled?: boolean;
  linked?: boolean;
  primary?: boolean;
  successRate?: number;
  bankStatus?: BankStatusType;
  upiPinSet?: boolean;
  /** Why a disabled account can't pay. */
  disableReason?: string;
}

interface AnsweredFields {
  /** The list is complete, so accounts that are missing in it no longer exist. */
  KVUPI__PAYER_ACCOUNT_STATIC: { bankAccounts?: PayerAccountStaticSyncItem[] };
  KVUPI__PAYER_ACCOUNT_DYNAMIC: { bankAccounts?: PayerAccountDynamicSyncItem[] };
  KVUPI__PAYEE_DETAILS_STATIC: SyncState & {
    vpa?: string;
    name?: string;
    /** Merchant category code. "0000" is a person. */
    mcc?: string;
    mobile?: number;
    merchantVerified?: boolean;
    /** `PaymentMethodFilter` values, which say how the payee can be paid. */
    paymentMethodFilters?: string[];
    /** The app must delete its copy. */
    invalidate?: boolean;
  };
  KVUPI__PAYEE_DETAILS_DYNAMIC: SyncState & {
    vpa?: string;
    successRate?: number;
    bankStatus?: BankStatusType;
    invalidate?: boolean;
  };
  KVUPI__PHONE_TO_VPA: SyncState & { mobile?: string; vpa?: string; name?: string };
  KVUPI__TRANSACTION: SyncState & { txnDetailsData?: TxnDetailsItem[]; hasMoreData?: boolean };
  KVUPI__UPI_LITE_DETAIL: SyncState & {
    upiLiteStatus?: string;
    lrn?: string;
    bankAccountUniqueId?: string;
  };
  KVCBC__WHITELISTED_CONTACTS: SyncState & {
    whitelistedContacts?: { mobileNumber?: string; kvUserId?: string }[];
  };
  /** A `UserIntent` value. */
  KVUPI__USER_INTENT: SyncState & { recentUserIntent?: string };
}

/** Data for the app's own stores, as part of a page or of the answer to an action. */
export type DataSyncResponse<Type extends DataSyncType = DataSyncType> = {
  [T in Type & keyof AnsweredFields]: { type: T } & AnsweredFields[T];
}[Type & keyof AnsweredFields];

/** How well payments of a bank currently work. `STATUS_NOT_AVAILABLE` counts as `UP`. */
export type BankStatusType =
  | 'UP'
  | 'MEDIUM_SUCCESS_RATE'
  | 'LOW_SUCCESS_RATE'
  | 'STATUS_NOT_AVAILABLE';

/** One transaction of the user's ledger, as the server sends it. */
export interface TxnDetailsItem {
  transactionId: string;
  /** Rupees. */
  amount?: number;
  currency?: string;
  status?: string;
  /** "CREDIT" if the user has received the money. The other party is then the payer. */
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
  /** Whether `rewardsCashback` is a percentage, not an amount. */
  rewardsCashbackPercent?: boolean;
  /** The cashback as a text for the user. */
  rewardsCashbackString?: string;
  remarks?: string;
  failureReason?: string;
  statusCode?: string;
  purposeCode?: string;
  upiReferenceId?: string;
  upiRequestId?: string;
}
