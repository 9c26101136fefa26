/*
 * Puts a new wallet balance, given as text, into the state.
 */
import { dispatch } from '@/platform/store/storeRef';
import { updateUPILiteBalance } from './UPILiteSlice';

export function updateLiteBalanceToState(balance: string): void {
  dispatch(updateUPILiteBalance(balance));
}
