/*
 * Keeps the NPCI key both in a stored record and in the state. Storing goes to the record first
 * and then to the state, while reading and deleting use the record alone.
 */
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { KEYCHAIN_SERVICES } from '@/platform/storage/secureStore';
import { dispatch } from '@/platform/storeRef';
import { updateCLStore, type NPCIKeyRecord } from './CLContextSlice';
import { triggerUPILifecycleEvent } from './npciEvents';
import { guardedRecord } from './storedCredentials';

const keychainServiceName = KEYCHAIN_SERVICES.NPCI_KEY_SERVICE;
const record = guardedRecord<NPCIKeyRecord>(keychainServiceName);

export async function storeNPCIKey(key: string, expiry: number): Promise<void> {
  const npciKeyStore = { key, expiry };
  await record.write(npciKeyStore);
  // Runs only once the write has finished, so a rejected write leaves the state unchanged.
  dispatch(updateCLStore({ npciKeyStore }));
}

export const retrieveNPCIKey = () => record.read();

/** Removes the stored key alone: the one in use stays until the next replaces it. */
export async function deleteNPCIKey(): Promise<void> {
  // A rejected removal is treated like an unconfirmed one.
  const isConfirmed = await record.remove().catch(() => false);
  if (!isConfirmed) {
    triggerUPILifecycleEvent(EVENT_TYPE.RN_KEYCHAIN_DELETE_FAILURE, { keychainServiceName });
  }
}
