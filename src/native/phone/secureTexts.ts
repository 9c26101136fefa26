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
 * Texts in the system's credential store. The store can't list what it holds, so a record of its
 * own names the keys in use.
 */
export function secureTexts(keychainService: string) {
  const options = {
    keychainService,
    // iOS: a push may start the app while the phone is locked, and no backup takes secrets along.
    keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  };
  /** One change at a time, or two would write the index over each other. */
  const inTurn = createTurns();

  async function keys(): Promise<string[]> {
    return parseOr(await getItemAsync(INDEX, options), []);
  }

  async function list(change: (listed: string[]) => string[]): Promise<void> {
    await setItemAsync(INDEX, JSON.stringify(change(await keys())), options);
  }

  async function remove(key: string): Promise<void> {
    await deleteItemAsync(storeKey(key), options);
    await list((listed) => listed.filter((other) => other !== key));
  }

  // A key is listed before its text is there and until it is gone, so that no text is ever missed.
  return {
    keys,
    get: (key: string) => getItemAsync(storeKey(key), options),
    set: (key: string, text: string) =>
      inTurn(async () => {
        await list((listed) => [...new Set([...listed, key])]);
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

/** The store takes letters, digits, ".", "-" and "_" alone; the prefix keeps off the index. */
function storeKey(key: string): string {
  return `text.${key.replace(/[^\w.-]/g, (character) => `_${character.charCodeAt(0)}_`)}`;
}
