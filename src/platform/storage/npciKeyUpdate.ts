/*
 * Remembers in the key-value store whether the NPCI key renewal is still due. When the storage
 * fails, neither function rejects: the failure is sent as an analytics event and the caller gets
 * false.
 */
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { errorText } from '@/platform/json/errorText';
import { services } from '@/platform/services/services';
import { AsyncStorageKey } from './AsyncStorageKey';
import { readFlag, writeFlag } from './storedFlag';

/** Whether this install still has to renew its NPCI key. */
export async function getUpdateNPCIKey(): Promise<boolean> {
  try {
    // `??` replaces only a missing flag, so a fresh install gets true and a stored false stays
    // false.
    return (await readFlag(AsyncStorageKey.UPDATE_NPCI_KEY)) ?? true;
  } catch (error) {
    reportFailure('getUpdateNPCIKey', error);
    // Unlike a missing flag, an unreadable one counts as not due.
    return false;
  }
}

/** Answers whether the flag was stored. */
export async function setUpdateNPCIKey(isDue: boolean): Promise<boolean> {
  try {
    await writeFlag(AsyncStorageKey.UPDATE_NPCI_KEY, isDue);
    return true;
  } catch (error) {
    reportFailure('setUpdateNPCIKey', error);
    return false;
  }
}

function reportFailure(operation: string, error: unknown): void {
  services.find('triggerUPILiteGenericEvent')?.(EVENT_TYPE.UPI_LITE_UPDATE_NPCI_KEY, {
    detail: `AsyncStorageUtil: ${operation} failed : ${errorText(error)}`,
    status: 'FAIL',
  });
}
