import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType, PayerAccountDynamicSyncItem } from '@/network/wire/dataSync';
import { textOrNone, withDefaults } from '@/platform/json';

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

/** What the server leaves out, or sends in another kind, takes the value of a healthy account. */
export function createDefaultPayerAccountDynamicDataToWrite(
  item: PayerAccountDynamicSyncItem,
  time: number,
): PayerAccountDynamicEntry {
  return {
    ...syncStateOf(item, time),
    ...withDefaults(item, {
      enabled: true,
      linked: true,
      primary: false,
      successRate: 100,
      upiPinSet: true,
    }),
    disableReason: textOrNone(item.disableReason),
    bankStatus: textOrNone(item.bankStatus) ?? 'UP',
    lastUsedAt: time,
    bankAccountUniqueId: item.bankAccountUniqueId,
  };
}
