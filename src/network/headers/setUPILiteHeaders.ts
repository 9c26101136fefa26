import { currentState } from '@/platform/store/storeRef';
import {
  X_IS_UPI_LITE_BOUND,
  X_IS_UPI_LITE_SUPPORTED,
  X_IS_UPI_LITE_SYNC_REQUIRED,
  X_UPI_LITE_BALANCE,
} from './headerNames';

/** What the backend must know of the wallet on this device. */
export async function setUPILiteHeaders(): Promise<Record<string, string>> {
  const wallet = currentState()?.UPILiteStore.upiLiteCLState.header;
  return {
    [X_IS_UPI_LITE_BOUND]: String(wallet?.isBound ?? false),
    [X_IS_UPI_LITE_SYNC_REQUIRED]: String(wallet?.isSyncRequired ?? false),
    [X_IS_UPI_LITE_SUPPORTED]: String(wallet?.isSupported ?? false),
    ...(wallet?.isBound && { [X_UPI_LITE_BALANCE]: String(wallet.upiLiteBalance || 0) }),
  };
}
