import { keyValueStore } from './keyValueStore';

import { errorText } from '@/platform/json/errorText';

/** Empties the key-value store. What asks for it goes on, whatever becomes of it. */
export async function invalidateAsyncStoreHard(): Promise<void> {
  try {
    await keyValueStore.clearAll();
  } catch (error) {
    console.error('The key-value store could not be emptied: ', errorText(error));
  }
}
