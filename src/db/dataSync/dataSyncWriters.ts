import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';
import { convertToUPILiteAccountDetail } from '@/npci/upiLiteAccount';
import { updateUPILiteAccountDetail } from '@/npci/UPILiteSlice';
import { createRegistry } from '@/platform/services/createRegistry';
import { dispatch } from '@/platform/store/storeRef';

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
