import { DataSyncType, type DataSyncResponse } from '@/network/wire/dataSync';
import { convertToUPILiteAccountDetail } from '@/npci/upiLite';
import { updateUPILiteAccountDetail } from '@/npci/UPILiteSlice';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import { reportMissing } from '@/platform/services/callService';
import { createRegistry } from '@/platform/services/services';
import { dispatch } from '@/platform/storeRef';

/** Hands data to its store. Nobody waits for that; a store reports its own failures. */
export function writeDataSyncResponse(response: DataSyncResponse): void {
  const { type } = response;
  const write = dataSyncWriters.find(type) as ((data: DataSyncResponse) => unknown) | undefined;
  if (write) {
    unawaited(() => write(response));
  } else if (ownEntry(DataSyncType, type)) {
    reportMissing({ dataSyncType: type });
  }
}

/**
 * Who keeps the data that comes beside pages and answers, by its type. Each store registers its own
 * writer as it loads.
 */
export const dataSyncWriters = createRegistry<{
  [Type in DataSyncResponse['type']]: (response: DataSyncResponse<Type>) => unknown;
}>();

dataSyncWriters.register('KVUPI__UPI_LITE_DETAIL', (response) =>
  dispatch(updateUPILiteAccountDetail(convertToUPILiteAccountDetail(response))),
);

/** The answers by type; of several of one type, the last. */
export function prepareDataSyncResponseMap(
  responses: readonly DataSyncResponse[],
): ReadonlyMap<DataSyncType, DataSyncResponse> {
  return new Map(responses.map((response) => [response.type, response]));
}
