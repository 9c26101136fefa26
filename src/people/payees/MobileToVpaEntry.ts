import type { SyncedEntry } from '@/db/syncedEntries';

/** The payment address that belongs to a mobile number. */
export interface MobileToVpaEntry extends SyncedEntry {
  /** The ten digits. */
  mobile: string;
  vpa: string;
  /** When somebody was last paid by this number, in epoch milliseconds. */
  lastUsedAt?: number;
  usedFrequency?: number;
}
