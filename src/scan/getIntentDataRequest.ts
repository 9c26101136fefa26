import type { DataSyncRequest } from '@/network/wire/DataSyncRequest';

/** The home page also brings what the user came for last. */
export function getIntentDataRequest(pageUri: string): DataSyncRequest<'KVUPI__USER_INTENT'>[] {
  return pageUri === '/homepage' ? [{ type: 'KVUPI__USER_INTENT', mandatory: true }] : [];
}
