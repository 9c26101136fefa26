import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType, DataSyncResponse } from '@/network/wire/dataSync';
import { textOrNone, withDefaults } from '@/platform/json';

/** The details of a payee that change: how well their bank is working. */
export interface PayeeDynamicDetails extends SyncedEntry {
  vpa: string;
  /** The percentage of payments that reach the bank. */
  successRate: number;
  bankStatusType: BankStatusType;
  lastUsedAt?: number;
  usedFrequency?: number;
}

/** A bank counts as healthy if the server says nothing about it. */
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
