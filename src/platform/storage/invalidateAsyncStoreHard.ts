import { errorText } from '@/platform/json/errorText';
import { keyValueStore } from './keyValueStore';

/** Empties the key-value store. What asks for it goes on, whatever becomes of it. */
export async function invalidateAsyncStoreHard(): Promise<void> {
  try {
    await keyValueStore.clearAll();
  } catch (error) {
    console.error('The key-value store could not be emptied: ', errorText(error));
  }
}
