import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from 'expo-secure-store';
import { createTurns } from '@/platform/async';
import { parseOr } from '@/platform/json';

const INDEX = 'index';

/**
 * Stores texts in the system's credential store. That store can't list its keys, so an additional
 * record contains them.
 */
export function secureTexts(keychainService: string) {
  const options = {
    keychainService,
    // iOS: the texts can be read while the phone is locked, because a push message may start the
    // app then. They are not part of backups.
    keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  };
  /** Runs one change at a time. Otherwise, two changes could overwrite each other's index. */
  const inTurn = createTurns();

  async function keys(): Promise<string[]> {
    return parseOr(await getItemAsync(INDEX, options), []);
  }

  async function changeIndex(change: (listed: string[]) => string[]): Promise<void> {
    await setItemAsync(INDEX, JSON.stringify(change(await keys())), options);
  }

  async function remove(key: string): Promise<void> {
    await deleteItemAsync(storeKey(key), options);
    await changeIndex((listed) => listed.filter((other) => other !== key));
  }

  // A key is added to the index before its text is stored, and removed after the text is deleted.
  // The index is then complete at any time, even if the app is killed in between.
  return {
    keys,
    get: (key: string) => getItemAsync(storeKey(key), options),
    set: (key: string, text: string) =>
      inTurn(async () => {
        await changeIndex((listed) => [...new Set([...listed, key])]);
        await setItemAsync(storeKey(key), text, options);
      }),
    delete: (key: string) => inTurn(() => remove(key)),
    clear: () =>
      inTurn(async () => {
        for (const key of await keys()) {
          await remove(key);
        }
      }),
  };
}

/**
 * The store only accepts letters, digits, ".", "-" and "_" in keys. The prefix avoids a conflict
 * with the index.
 */
function storeKey(key: string): string {
  return `text.${key.replace(/[^\w.-]/g, (character) => `_${character.charCodeAt(0)}_`)}`;
}
