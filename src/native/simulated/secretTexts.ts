import type { SecretTexts } from '../secureRecords';

interface PhoneTexts extends SecretTexts {
  clear: () => Promise<void>;
}

/** Creates a store for tests, which keeps its texts unencrypted in memory. */
export function textsInMemory(): PhoneTexts {
  const held = new Map<string, string>();
  return {
    set: async (key, text) => void held.set(key, text),
    get: async (key) => held.get(key) ?? null,
    delete: async (key) => void held.delete(key),
    keys: async () => Array.from(held.keys()),
    clear: async () => held.clear(),
  };
}

interface SealedText {
  iv: Uint8Array<ArrayBuffer>;
  sealed: ArrayBuffer;
}

const KEY_ID = 'key';

/**
 * Creates a store in the browser's database, which encrypts its texts. The key is in the same
 * database, but no script can export it. So neither the database nor a copy of it reveals a secret.
 */
export function sealedTexts(database: string): PhoneTexts {
  let opened: Promise<IDBDatabase> | undefined;
  let sealingKey: Promise<CryptoKey> | undefined;

  async function request<Result>(
    storeName: 'keys' | 'texts',
    mode: IDBTransactionMode,
    ask: (store: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<Result> {
    opened ??= openDatabase(database);
    const transaction = (await opened).transaction(storeName, mode);
    const answer = ask(transaction.objectStore(storeName));
    return await new Promise((resolve, reject) => {
      transaction.oncomplete = () => resolve(answer.result);
      transaction.onabort = () => reject(transaction.error ?? new Error('Secure storage failed'));
    });
  }

  async function findKey(): Promise<CryptoKey> {
    const read = () =>
      request<CryptoKey | undefined>('keys', 'readonly', (keys) => keys.get(KEY_ID));
    const existing = await read();
    if (existing) {
      return existing;
    }
    const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
      'encrypt',
      'decrypt',
    ]);
    // Another page of the app may have stored a key meanwhile, which is then the valid one.
    await request('keys', 'readwrite', (keys) => keys.add(fresh, KEY_ID)).catch(() => undefined);
    return (await read()) ?? fresh;
  }

  async function cipher(key: string, iv: Uint8Array<ArrayBuffer>) {
    sealingKey ??= findKey();
    // With this data, a text can only be decrypted under the key name for which it was encrypted.
    const algorithm = { name: 'AES-GCM', iv, additionalData: new TextEncoder().encode(key) };
    return [algorithm, await sealingKey] as const;
  }

  return {
    set: async (key, text) => {
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const bytes = new TextEncoder().encode(text);
      const sealed = await crypto.subtle.encrypt(...(await cipher(key, iv)), bytes);
      await request('texts', 'readwrite', (texts) => texts.put({ iv, sealed }, key));
    },
    get: async (key) => {
      const found = await request<SealedText | undefined>('texts', 'readonly', (texts) =>
        texts.get(key),
      );
      if (!found) {
        return null;
      }
      const bytes = await crypto.subtle.decrypt(...(await cipher(key, found.iv)), found.sealed);
      return new TextDecoder().decode(bytes);
    },
    delete: (key) => request('texts', 'readwrite', (texts) => texts.delete(key)),
    keys: async () =>
      (await request('texts', 'readonly', (texts) => texts.getAllKeys())).map(String),
    clear: async () => {
      await request('texts', 'readwrite', (texts) => texts.clear());
      await request('keys', 'readwrite', (keys) => keys.clear());
      sealingKey = undefined;
    },
  };
}

function openDatabase(name: string): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open(name, 1);
    opening.onupgradeneeded = () => {
      opening.result.createObjectStore('keys');
      opening.result.createObjectStore('texts');
    };
    opening.onsuccess = () => resolve(opening.result);
    opening.onerror = () => reject(opening.error ?? new Error('Secure storage is missing'));
  });
}
