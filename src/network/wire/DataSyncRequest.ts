import type { DataSyncType } from '@/network/vocabulary/DataSyncType';
import type { OrderByType } from '@/network/vocabulary/OrderByType';
import type { TransactionPolicyType } from '@/network/vocabulary/TransactionPolicyType';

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

interface FieldsByType {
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
    /** None when given transactions are read again. */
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

/** Asks, beside a page fetch or an action call, for data that the app keeps a copy of. */
export type DataSyncRequest<Type extends DataSyncType = DataSyncType> = {
  [T in Type & keyof FieldsByType]: { type: T } & FieldsByType[T];
}[Type & keyof FieldsByType];
