import type { DataSyncType } from '@/network/vocabulary/DataSyncType';
import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';

/** The answers by type; of several of one type, the last. */
export function prepareDataSyncResponseMap(
  responses: readonly DataSyncResponse[],
): ReadonlyMap<DataSyncType, DataSyncResponse> {
  return new Map(responses.map((response) => [response.type, response]));
}
