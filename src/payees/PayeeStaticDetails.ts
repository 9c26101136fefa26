import type { SyncedEntry } from '@/db/syncedEntries';

/** What lasts about a payee. */
export interface PayeeStaticDetails extends SyncedEntry {
  vpa: string;
  /** As the server knows the payee; empty when it doesn't. */
  name: string;
  /** Merchant category; "0000" is a person. */
  mcc: string;
  mobile?: number;
  merchantVerified: boolean;
  /** `PaymentMethodFilter` values: the instruments that the payee takes. */
  paymentMethodFilters: string[];
  /** When the user last paid them, in epoch milliseconds. */
  lastUsedAt?: number;
}
