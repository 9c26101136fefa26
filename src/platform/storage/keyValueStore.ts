import AsyncStorage from '@react-native-async-storage/async-storage';
import { errorText } from '@/platform/json';
import { AsyncStorageKey } from './AsyncStorageKey';
import { storedKeys } from './storedKeys';

/** The app's small persistent texts by key. Every call may fail: the phone's disk may be full. */
export const keyValueStore = {
  get: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  set: (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text),
  remove: (key: string): Promise<void> => AsyncStorage.removeItem(key),

  /** All but the note of what a clean-up, of which this is a part, still has to do. */
  async clearAll(): Promise<void> {
    const keys = await storedKeys();
    await AsyncStorage.multiRemove(
      keys.filter((key) => key !== AsyncStorageKey.UNFINISHED_CLEANUP),
    );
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
