import type { SyncedEntry } from '@/db/syncedEntries';

/** The payment address (VPA) that belongs to a mobile number. */
export interface MobileToVpaEntry extends SyncedEntry {
  /** The number in ten digits. */
  mobile: string;
  vpa: string;
  /** When the user last paid to this number, in epoch milliseconds. */
  lastUsedAt?: number;
  usedFrequency?: number;
}
