import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { listOf, withDefaults } from '@/platform/json';

/** The details of a payee that last, such as their name. */
export interface PayeeStaticDetails extends SyncedEntry {
  vpa: string;
  /** The name that the server knows, or an empty text. */
  name: string;
  /** The merchant category code. "0000" stands for a person. */
  mcc: string;
  mobile?: number;
  merchantVerified: boolean;
  /** `PaymentMethodFilter` values: the payment instruments that the payee accepts. */
  paymentMethodFilters: string[];
  /** When the user last paid them, in epoch milliseconds. */
  lastUsedAt?: number;
}

/** Fields that the server leaves out, or sends with another type, become empty. */
export function toPayeeStaticDetails(
  source: Omit<DataSyncResponse<'KVUPI__PAYEE_DETAILS_STATIC'>, 'type'>,
  lastUpdatedAt: number,
  lastUsedAt?: number,
): PayeeStaticDetails {
  return {
    ...syncStateOf(source, lastUpdatedAt),
    ...withDefaults(source, { vpa: '', name: '', mcc: '', merchantVerified: false }),
    mobile: typeof source.mobile === 'number' ? source.mobile : undefined,
    paymentMethodFilters: listOf(source.paymentMethodFilters),
    lastUsedAt,
  };
}
