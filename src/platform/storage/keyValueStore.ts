import AsyncStorage from '@react-native-async-storage/async-storage';
import { limitWait } from '@/platform/async';
import { errorText } from '@/platform/json';
import { AsyncStorageKey } from './AsyncStorageKey';
import { storedKeys } from './storedKeys';

/** Facts of the phone, and the note of what a clean-up, with `clearAll` in it, still has to do. */
const outlivesUser: ReadonlySet<string> = new Set([
  AsyncStorageKey.IS_UPDATE_DOWNLOADED,
  AsyncStorageKey.STARTING_MESSAGE,
  AsyncStorageKey.UNFINISHED_CLEANUP,
]);

/**
 * The app's small persistent texts by key. Every call may fail: the phone's disk may be full. A store
 * that stays silent fails too, since the session, links and other writes queue behind these calls.
 */
export const keyValueStore = {
  get: (key: string): Promise<string | null> => limitWait(AsyncStorage.getItem(key)),
  set: (key: string, text: string): Promise<void> => limitWait(AsyncStorage.setItem(key, text)),
  remove: (key: string): Promise<void> => limitWait(AsyncStorage.removeItem(key)),

  /** All but what outlives the user. */
  async clearAll(): Promise<void> {
    const keys = await limitWait(storedKeys());
    await limitWait(AsyncStorage.multiRemove(keys.filter((key) => !outlivesUser.has(key))));
  },
};

/** Empties the key-value store. What asks for it goes on, whatever becomes of it. */
export async function invalidateAsyncStoreHard(): Promise<void> {
  try {
    await keyValueStore.clearAll();
  } catch (error) {
    console.error('The key-value store could not be emptied: ', errorText(error));
  }
}
