import { updateUPILiteBalance } from './UPILiteSlice';

import { dispatch } from '@/platform/store/storeRef';

export function updateLiteBalanceToState(balance: string): void {
  dispatch(updateUPILiteBalance(balance));
}
