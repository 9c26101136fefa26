import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType, DataSyncResponse } from '@/network/wire/dataSync';
import { textOrNone, withDefaults } from '@/platform/json';

/** What changes about a payee: the health of their bank. */
export interface PayeeDynamicDetails extends SyncedEntry {
  vpa: string;
  /** Percent of the payments that reach the bank. */
  successRate: number;
  bankStatusType: BankStatusType;
  lastUsedAt?: number;
  usedFrequency?: number;
}

/** A bank of which the server says nothing counts as healthy. */
export function toPayeeDynamicDetails(
  source: Omit<DataSyncResponse<'KVUPI__PAYEE_DETAILS_DYNAMIC'>, 'type'>,
  lastUpdatedAt: number,
  lastUsedAt?: number,
): PayeeDynamicDetails {
  return {
    ...syncStateOf(source, lastUpdatedAt),
    ...withDefaults(source, { vpa: '', successRate: 0 }),
    bankStatusType: textOrNone(source.bankStatus) ?? 'UP',
    lastUsedAt,
  };
}
