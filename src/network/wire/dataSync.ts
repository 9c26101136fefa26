import { sameText } from '@/platform/text/sameText';

/** Kinds of data that pages and action calls keep in step with the server. */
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

/** What the app holds, so that the server sends only what differs. */
interface HeldCopy {
  /** The server's digest of that copy; none when nothing is held. */
  digest?: string;
  /** The app has no copy that it may still use. */
  mandatory?: boolean;
}

/** The digest of one stored bank account. */
export interface BankAccountDigest {
  bankAccountUniqueId: string;
  digest: string;
}

interface AskedFields {
  /** Without a list and `mandatory`: everything is wanted, whatever is held. */
  KVUPI__PAYER_ACCOUNT_STATIC: { bankAccounts?: BankAccountDigest[]; mandatory?: boolean };
  KVUPI__PAYER_ACCOUNT_DYNAMIC: { bankAccounts?: BankAccountDigest[]; mandatory?: boolean };
  KVUPI__PAYEE_DETAILS_STATIC: HeldCopy & { paymentAddress: string };
  KVUPI__PAYEE_DETAILS_DYNAMIC: HeldCopy & { paymentAddress: string };
  KVUPI__PHONE_TO_VPA: HeldCopy & { mobileNumber: string };
  KVUPI__TRANSACTION: {
    /** Names the kind of client. */
    from: string;
    limit: number;
    policy: TransactionPolicyType;
    /** Without an order, given transactions are read again. */
    orderBy?: OrderByType;
    /** Only newer transactions, in epoch milliseconds. */
    fromTimestampMilli?: number;
    /** Only older ones. */
    toTimestampMilli?: number;
    transactionIds?: string[];
  };
  KVUPI__UPI_LITE_DETAIL: { mandatory: true };
  KVCBC__WHITELISTED_CONTACTS: {
    /** The user's own number, "" when unknown. */
    phoneNo: string;
  };
  KVUPI__USER_INTENT: { mandatory: true };
}

/** `RECONCILIATION` asks for the state of given transactions. */
export type TransactionPolicyType = 'FRESH' | 'RECONCILIATION';

/** `DESC` asks for older transactions, `ASC` for newer ones. */
export type OrderByType = 'DESC' | 'ASC';

/** Asks, beside a page fetch or an action call, for data that the app keeps a copy of. */
export type DataSyncRequest<Type extends DataSyncType = DataSyncType> = {
  [T in Type & keyof AskedFields]: { type: T } & AskedFields[T];
}[Type & keyof AskedFields];

/** How current an entry is. */
interface SyncState {
  /** The server could answer for this entry. */
  dataSyncStatus?: boolean;
  /** The entry differs from the app's copy, so its fields carry new data. */
  hasDataChanged?: boolean;
  digest?: string;
  /** Milliseconds from now after which the copy should be asked for again … */
  softTTL?: number;
  /** … and after which it must be. */
  hardTTL?: number;
}

/** `CREDIT` is a credit account on UPI. */
export const BankAccountType = sameText('CREDIT', 'SAVINGS', 'OTHERS');
export type BankAccountType = keyof typeof BankAccountType;

/** Kinds of credit account. */
export const BankAccountSubType = sameText('AXIS_UNSECURED', 'UPSWING_SECURED');
export type BankAccountSubType = keyof typeof BankAccountSubType;

/** The lasting half of one of the user's bank accounts. */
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

/** The changing half. */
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
  /** The complete list: an account that it lacks is gone. */
  KVUPI__PAYER_ACCOUNT_STATIC: { bankAccounts?: PayerAccountStaticSyncItem[] };
  KVUPI__PAYER_ACCOUNT_DYNAMIC: { bankAccounts?: PayerAccountDynamicSyncItem[] };
  KVUPI__PAYEE_DETAILS_STATIC: SyncState & {
    vpa?: string;
    name?: string;
    /** Merchant category; "0000" is a person. */
    mcc?: string;
    mobile?: number;
    merchantVerified?: boolean;
    /** `PaymentMethodFilter` values: the instruments that the payee takes. */
    paymentMethodFilters?: string[];
    /** The app is to drop its copy. */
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

/** Data for the app's own stores, beside a page or an action's answer. */
export type DataSyncResponse<Type extends DataSyncType = DataSyncType> = {
  [T in Type & keyof AnsweredFields]: { type: T } & AnsweredFields[T];
}[Type & keyof AnsweredFields];

/** A bank's health. `STATUS_NOT_AVAILABLE` counts as healthy. */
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
  /** The cashback is a share of the amount, not a sum. */
  rewardsCashbackPercent?: boolean;
  /** A ready text. */
  rewardsCashbackString?: string;
  remarks?: string;
  failureReason?: string;
  statusCode?: string;
  purposeCode?: string;
  upiReferenceId?: string;
  upiRequestId?: string;
}
