import type { SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType } from '@/network/wire/dataSync';

/** What changes about one of the user's bank accounts. */
export interface PayerAccountDynamicEntry extends SyncedEntry {
  /** Joins both halves of an account. */
  bankAccountUniqueId: string;
  enabled: boolean;
  /** Why a disabled account can't pay. */
  disableReason?: string;
  linked: boolean;
  primary: boolean;
  /** Percent of the payments that the bank carries out. */
  successRate: number;
  bankStatus: BankStatusType;
  upiPinSet: boolean;
  lastUsedAt: number;
}
