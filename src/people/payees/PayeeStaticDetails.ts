import { syncStateOf, type SyncedEntry } from '@/db/syncedEntries';
import type { DataSyncResponse } from '@/network/wire/dataSync';
import { listOf, withDefaults } from '@/platform/json';

/** What lasts about a payee. */
export interface PayeeStaticDetails extends SyncedEntry {
  vpa: string;
  /** As the server knows the payee; empty when it doesn't. */
  name: string;
  /** Merchant category; "0000" is a person. */
  mcc: string;
  mobile?: number;
  merchantVerified: boolean;
  /** `PaymentMethodFilter` values: the instruments that the payee takes. */
  paymentMethodFilters: string[];
  /** When the user last paid them, in epoch milliseconds. */
  lastUsedAt?: number;
}

/** What the server leaves out, or sends in another kind, is empty. */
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
