/*
 * Keeps the NPCI token both in a stored record and in the state. Storing writes the record first
 * and then changes the state; deleting changes the state first. Reading uses the record alone.
 */
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { KEYCHAIN_SERVICES } from '@/platform/constants/KEYCHAIN_SERVICES';
import { errorText } from '@/platform/json/errorText';
import { dispatch } from '@/platform/store/storeRef';
import {
  deleteCLChallengeStore,
  deleteCLTokenStore,
  updateCLStore,
  type NPCITokenRecord,
} from './CLContextSlice';
import { guardedRecord } from './guardedRecord';
import { triggerUPILifecycleEvent } from './triggerUPILifecycleEvent';

const keychainServiceName = KEYCHAIN_SERVICES.NPCI_TOKEN_SERVICE;
const record = guardedRecord<NPCITokenRecord>(keychainServiceName);

/** Keeps a token that the library has accepted; its challenge is answered with it. */
export async function storeNPCIToken(token: string, expiry: number): Promise<void> {
  const npciTokenStore = { token, expiry };
  await record.write(npciTokenStore);
  // Both dispatches wait for the write. If it rejects, the challenge and any earlier token stay in
  // the state.
  dispatch(deleteCLChallengeStore());
  dispatch(updateCLStore({ npciTokenStore }));
}

export const retrieveNPCIToken = () => record.read();

/** The held token is gone when this returns; its stored copy goes in the background. */
export function deleteNPCIToken(): void {
  dispatch(deleteCLTokenStore());
  void removeStoredToken();
}

/**
 * Nothing waits for this, so it handles a rejection itself. A refusal and a rejection are reported
 * under the same event name, and only the rejection adds keychainError.
 */
async function removeStoredToken(): Promise<void> {
  const { RN_KEYCHAIN_DELETE_SUCCESS, RN_KEYCHAIN_DELETE_FAILURE } = EVENT_TYPE;
  try {
    const isConfirmed = await record.remove();
    triggerUPILifecycleEvent(
      isConfirmed ? RN_KEYCHAIN_DELETE_SUCCESS : RN_KEYCHAIN_DELETE_FAILURE,
      { keychainServiceName },
    );
  } catch (error) {
    triggerUPILifecycleEvent(RN_KEYCHAIN_DELETE_FAILURE, {
      keychainServiceName,
      keychainError: errorText(error),
    });
  }
}
