import type {
  PayerAccountDynamicSyncItem,
  PayerAccountStaticSyncItem,
} from '@/network/wire/DataSyncResponse';

/** One of the user's bank accounts, its lasting and its changing half in one. */
export interface PayerBankAccount extends PayerAccountStaticSyncItem, PayerAccountDynamicSyncItem {
  disableReason?: string;
  /** Epoch milliseconds. */
  lastUsedAt?: number;
  lastUpdatedAt?: number;
}
