import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType, PayerAccountDynamicSyncItem } from '@/network/wire/dataSync';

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

/** What the server leaves out takes the value of a healthy account. */
export function createDefaultPayerAccountDynamicDataToWrite(
  item: PayerAccountDynamicSyncItem,
  time: number,
): PayerAccountDynamicEntry {
  return {
    ...syncStateOf(item, time),
    enabled: item.enabled ?? true,
    disableReason: item.disableReason ?? undefined,
    linked: item.linked ?? true,
    primary: item.primary ?? false,
    successRate: item.successRate ?? 100,
    bankStatus: item.bankStatus ?? 'UP',
    upiPinSet: item.upiPinSet ?? true,
    lastUsedAt: time,
    bankAccountUniqueId: item.bankAccountUniqueId,
  };
}
