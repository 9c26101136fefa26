import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { convertToUPILiteAccountDetail } from '@/npci/upiLite';
import { updateUPILiteAccountDetail } from '@/npci/UPILiteSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { createRegistry } from '@/platform/createRegistry';
import { dispatch } from '@/platform/storeRef';

/**
 * The functions that store the data that arrives with pages and answers, by its type. Each store
 * registers its own function when it loads. For data that came with an action's answer, the
 * function also gets what the app had requested.
 */
export const dataSyncWriters = createRegistry<{
  [Type in DataSyncResponse['type']]: (
    response: DataSyncResponse<Type>,
    askedByAction?: readonly DataSyncRequest[],
  ) => unknown;
}>();

dataSyncWriters.register('KVUPI__UPI_LITE_DETAIL', (response) =>
  dispatch(updateUPILiteAccountDetail(convertToUPILiteAccountDetail(response))),
);

/** Passes data to the function that stores it. Data of other types is dropped. */
export async function handleDataSyncResponse(
  response: DataSyncResponse,
  askedByAction?: readonly DataSyncRequest[],
): Promise<void> {
  const write = dataSyncWriters.find(response.type) as
    | ((response: DataSyncResponse, askedByAction?: readonly DataSyncRequest[]) => unknown)
    | undefined;
  await write?.(response, askedByAction);
}

/**
 * Stores the data that came with an action's answer. All of it is stored at the same time, so one
 * failure doesn't hold up the rest.
 */
export async function asyncHandleDataSyncResponses(
  responses: readonly DataSyncResponse[] | undefined,
  requests: readonly DataSyncRequest[] = [],
): Promise<void> {
  if (!responses?.length) {
    reportEvent('DATA_SYNC_RESPONSE_FAILED', EVENT_TYPE.DATA_SYNC_RESPONSE_FAILED, ['Relic'], {
      locationOfError: 'DATA_STORE_UTIL',
      isTxnLedgerCall: requests[0]?.type === 'KVUPI__TRANSACTION',
    });
    return;
  }
  await Promise.all(responses.map((response) => handleDataSyncResponse(response, requests)));
}

/** The responses by their type. If several have the same type, the last one counts. */
export function prepareDataSyncResponseMap(
  responses: readonly DataSyncResponse[],
): ReadonlyMap<DataSyncType, DataSyncResponse> {
  return new Map(responses.map((response) => [response.type, response]));
}
