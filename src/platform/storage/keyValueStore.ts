import AsyncStorage from '@react-native-async-storage/async-storage';
import { limitWait } from '@/platform/async';
import { errorText } from '@/platform/json';
import { AsyncStorageKey } from './AsyncStorageKey';
import { storedKeys } from './storedKeys';

/**
 * The keys that `clearAll` keeps. The first two describe the phone and not the user. The third
 * lists the steps that a clean-up still has to do, and `clearAll` is one of these steps.
 */
const keptKeys: ReadonlySet<string> = new Set([
  AsyncStorageKey.IS_UPDATE_DOWNLOADED,
  AsyncStorageKey.STARTING_MESSAGE,
  AsyncStorageKey.UNFINISHED_CLEANUP,
]);

/**
 * Stores the app's small texts by key. Every call may fail, for example because the phone's disk is
 * full. A call that gets no answer fails after a few seconds, because the session, links and other
 * writes wait for it.
 */
export const keyValueStore = {
  get: (key: string): Promise<string | null> => limitWait(AsyncStorage.getItem(key)),
  set: (key: string, text: string): Promise<void> => limitWait(AsyncStorage.setItem(key, text)),
  remove: (key: string): Promise<void> => limitWait(AsyncStorage.removeItem(key)),

  /** Removes everything except `keptKeys`. */
  async clearAll(): Promise<void> {
    const keys = await limitWait(storedKeys());
    await limitWait(AsyncStorage.multiRemove(keys.filter((key) => !keptKeys.has(key))));
  },
};

/** Empties the key-value store. A failure is only logged, so the caller can always go on. */
export async function invalidateAsyncStoreHard(): Promise<void> {
  try {
    await keyValueStore.clearAll();
  } catch (error) {
    console.error('The key-value store could not be emptied: ', errorText(error));
  }
}
