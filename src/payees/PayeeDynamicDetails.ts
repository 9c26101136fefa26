import type { SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType } from '@/network/wire/dataSync';

/** What changes about a payee: the health of their bank. */
export interface PayeeDynamicDetails extends SyncedEntry {
  vpa: string;
  /** Percent of the payments that reach the bank. */
  successRate: number;
  bankStatusType: BankStatusType;
  lastUsedAt?: number;
  usedFrequency?: number;
}
