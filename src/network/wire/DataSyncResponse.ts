import type { BankStatusType } from '@/network/vocabulary/BankStatusType';
import type { DataSyncType } from '@/network/vocabulary/DataSyncType';
import type { TxnDetailsItem } from './TxnDetailsItem';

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

/** The lasting half of one of the user's bank accounts. */
export interface PayerAccountStaticSyncItem extends SyncState {
  bankAccountUniqueId: string;
  bankName?: string;
  accountId?: string;
  bankCode?: string;
  bankAccountType?: 'CREDIT' | 'SAVINGS' | 'OTHERS';
  bankAccountSubType?: 'AXIS_UNSECURED' | 'UPSWING_SECURED';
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
}

interface FieldsByType {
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
  [T in Type & keyof FieldsByType]: { type: T } & FieldsByType[T];
}[Type & keyof FieldsByType];
