import type { DataSyncRequest, DataSyncResponse, DataSyncType } from '@/network/wire/dataSync';
import { convertToUPILiteAccountDetail } from '@/npci/upiLite';
import { updateUPILiteAccountDetail } from '@/npci/UPILiteSlice';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { createRegistry } from '@/platform/services/services';
import { dispatch } from '@/platform/storeRef';

/**
 * Who keeps the data that comes beside pages and answers, by its type. Each store registers its own
 * writer as it loads. Beside an action's answer the writer also gets what the app had asked for.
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

/** Hands data to its store; data that no store takes is dropped. */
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
 * Keeps what came with an action's answer, each part in its own store. They work side by side: one
 * that fails holds up no other.
 */
export async function asyncHandleDataSyncResponses(
  responses: readonly DataSyncResponse[] | undefined,
  requests: readonly DataSyncRequest[] = [],
): Promise<void> {
  if (!responses?.length) {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.DATA_SYNC_RESPONSE_FAILED,
        eventName: EVENT_TYPE.DATA_SYNC_RESPONSE_FAILED,
        params: {
          locationOfError: 'DATA_STORE_UTIL',
          isTxnLedgerCall: requests[0]?.type === 'KVUPI__TRANSACTION',
        },
      },
      ['Relic'],
    );
    return;
  }
  await Promise.all(responses.map((response) => handleDataSyncResponse(response, requests)));
}

/** The answers by type; of several of one type, the last. */
export function prepareDataSyncResponseMap(
  responses: readonly DataSyncResponse[],
): ReadonlyMap<DataSyncType, DataSyncResponse> {
  return new Map(responses.map((response) => [response.type, response]));
}
