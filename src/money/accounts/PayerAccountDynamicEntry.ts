import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { BankStatusType, PayerAccountDynamicSyncItem } from '@/network/wire/dataSync';
import { textOrNone, withDefaults } from '@/platform/json';

/** The data of a bank account that changes often, such as its status. */
export interface PayerAccountDynamicEntry extends SyncedEntry {
  /** The same in the static and the dynamic data of an account. */
  bankAccountUniqueId: string;
  enabled: boolean;
  /** Why a disabled account can't pay. */
  disableReason?: string;
  linked: boolean;
  primary: boolean;
  /** The percentage of payments that the bank carries out. */
  successRate: number;
  bankStatus: BankStatusType;
  upiPinSet: boolean;
  lastUsedAt: number;
}

/** Missing fields, and those of the wrong type, get the values of a healthy account. */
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
