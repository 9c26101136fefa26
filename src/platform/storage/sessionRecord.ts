import { gcm } from '@noble/ciphers/aes.js';
import {
  bytesToHex,
  bytesToUtf8,
  hexToBytes,
  managedNonce,
  utf8ToBytes,
} from '@noble/ciphers/utils.js';
import type { Session } from '@/network/wire/session';
import { createTurns, limitWait } from '@/platform/async';
import { randomBytes } from '@/platform/chance';
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';
import { secureStore } from './secureStore';
import { mirrorToUserDefaults } from './userDefaults';

/**
 * Reads and writes run one at a time. Two writes at once could each create a cipher key, of which
 * one would be lost. A read may also write an old session back, which must not replace a newer one.
 */
const inTurn = createTurns();

/** Returns null if no session is stored or it can't be deciphered. Throws if the storage fails. */
export function retrieveSessionAsyncStorage(): Promise<Session | null> {
  return inTurn(async () => {
    const text = await keyValueStore.get(AsyncStorageKey.SESSION);
    if (!text) {
      return null;
    }
    if (!text.startsWith('{')) {
      const plainText = await decipherSession(text);
      return plainText === undefined ? null : (JSON.parse(plainText) as Session);
    }
    // Earlier versions of the app stored the session as plain text, so it is encrypted now.
    const session = JSON.parse(text) as Session;
    await write(session).catch(() => undefined);
    return session;
  });
}

export function storeSessionAsyncStorage(session: Session): Promise<true> {
  return inTurn(() => write(session));
}

async function write(session: Session): Promise<true> {
  const cipherText = await encipherSession(JSON.stringify(session));
  await keyValueStore.set(AsyncStorageKey.SESSION, cipherText);
  await mirrorToUserDefaults(AsyncStorageKey.SESSION, cipherText);
  return true;
}

/**
 * A logout deletes this service with the others. Nobody can decipher an older session after that.
 */
const KEY_SERVICE = 'appSessionCipherKey';
const KEY_LENGTH = 32;

const cipher = managedNonce(gcm, (length = gcm.nonceLength) => randomBytes(length));

async function encipherSession(text: string): Promise<string> {
  const key = (await readKey()) ?? (await makeKey());
  return bytesToHex(cipher(key).encrypt(utf8ToBytes(text)));
}

/** Returns `undefined` if the text is damaged or a logout has deleted its key. */
async function decipherSession(cipherText: string): Promise<string | undefined> {
  const key = await readKey();
  try {
    return key && bytesToUtf8(cipher(key).decrypt(hexToBytes(cipherText)));
  } catch {
    return undefined;
  }
}

/** The key is read each time, because a key in memory would outlive the logout that deletes it. */
async function readKey(): Promise<Uint8Array | undefined> {
  const record = await limitWait(secureStore.get(KEY_SERVICE));
  return record ? hexToBytes(record.secret) : undefined;
}

async function makeKey(): Promise<Uint8Array> {
  const key = randomBytes(KEY_LENGTH);
  await limitWait(secureStore.set(KEY_SERVICE, KEY_SERVICE, bytesToHex(key)));
  return key;
}
