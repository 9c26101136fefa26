import { isIOS } from '@/platform/system/platform';
import { AsyncStorageKey } from './AsyncStorageKey';
import { readFlag, writeFlag } from './storedFlag';
import { mirrorToUserDefaults, userDefaults } from './userDefaults';

/** Whether the phone's contacts were read once; native code writes it. */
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
