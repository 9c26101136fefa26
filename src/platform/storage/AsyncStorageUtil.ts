import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { errorText } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { upcalls } from '@/platform/upcalls/upcalls';
import { getAapiBaseUrl, setAapiBaseUrl } from './apiOrigin';
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';
import {
  addPermissionsToAsyncStore,
  fetchBlockedPermissions,
  updateExistingPermissionsCountAsyncStore,
} from './permissionDenials';
import { retrieveSessionAsyncStorage, storeSessionAsyncStorage } from './sessionRecord';
import {
  retrieveTxnLedgerSyncConfig,
  storeTxnLedgerRemoteConfig,
  updateTxnLedgerSyncConfig,
} from './txnLedgerConfig';
import { mirrorToUserDefaults, userDefaults } from './userDefaults';

/** All typed accessors of the key-value store. */
export const AsyncStorageUtil = () => ({
  addPermissionsToAsyncStore,
  updateExistingPermissionsCountAsyncStore,
  fetchBlockedPermissions,
  retrieveSessionAsyncStorage,
  storeSessionAsyncStorage,
  isRewardDotDisplayed,
  setRewardDotDisplayed,
  storeTxnLedgerRemoteConfig,
  getAapiBaseUrl,
  setAapiBaseUrl,
  setUpdateNPCIKey,
  getUpdateNPCIKey,
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
  isContactSynced,
  getIsSyncResetDoneForVpa,
  setIsSyncResetDoneForVpa,
});

/** Whether the phone's contacts have been read at least once. Native code sets this flag. */
export async function isContactSynced(): Promise<boolean> {
  const key = AsyncStorageKey.CONTACT_SYNCED;
  return (await (isIOS ? userDefaults.getBool(key) : readFlag(key))) ?? false;
}

/** Whether the one-time repair of payee contacts in the ledger is done. */
export async function getIsSyncResetDoneForVpa(): Promise<boolean | undefined> {
  const key = AsyncStorageKey.IS_CONFIG_SYNC_RESET_DONE_FOR_VPA_V2;
  return isIOS ? ((await userDefaults.getBool(key)) ?? false) : await readFlag(key);
}

export async function setIsSyncResetDoneForVpa(isDone: boolean): Promise<true> {
  const key = AsyncStorageKey.IS_CONFIG_SYNC_RESET_DONE_FOR_VPA_V2;
  await writeFlag(key, isDone);
  await mirrorToUserDefaults(key, isDone);
  return true;
}

/** Whether this install still has to renew its NPCI key. */
export async function getUpdateNPCIKey(): Promise<boolean> {
  try {
    return (await readFlag(AsyncStorageKey.UPDATE_NPCI_KEY)) ?? true;
  } catch (error) {
    reportKeyFailure('getUpdateNPCIKey', error);
    return false;
  }
}

/** Returns whether the flag was stored. */
export async function setUpdateNPCIKey(isDue: boolean): Promise<boolean> {
  try {
    await writeFlag(AsyncStorageKey.UPDATE_NPCI_KEY, isDue);
    return true;
  } catch (error) {
    reportKeyFailure('setUpdateNPCIKey', error);
    return false;
  }
}

function reportKeyFailure(operation: string, error: unknown): void {
  upcalls.find('triggerUPILiteGenericEvent')?.(EVENT_TYPE.UPI_LITE_UPDATE_NPCI_KEY, {
    detail: `AsyncStorageUtil: ${operation} failed : ${errorText(error)}`,
    status: 'FAIL',
  });
}

export async function isRewardDotDisplayed(): Promise<boolean> {
  return (await keyValueStore.get(AsyncStorageKey.IS_DOT_DISPLAYED)) === 'true';
}

export function setRewardDotDisplayed(): Promise<void> {
  return keyValueStore.set(AsyncStorageKey.IS_DOT_DISPLAYED, 'true');
}

async function readFlag(key: string): Promise<boolean | undefined> {
  const text = await keyValueStore.get(key);
  return text ? (JSON.parse(text) as boolean) : undefined;
}

function writeFlag(key: string, flag: boolean): Promise<void> {
  return keyValueStore.set(key, JSON.stringify(flag));
}
