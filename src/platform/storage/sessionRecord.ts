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
 * One read or write at a time: two writes at once could each make a cipher key, of which one is
 * lost, and an old session written back could replace a newer one.
 */
const inTurn = createTurns();

/** The stored session, or null when there is none that can be deciphered; a failed read fails. */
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
    // Earlier versions stored the session in the clear.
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

/** Logout sweeps this service with the others, and so makes every older cipher text worthless. */
const KEY_SERVICE = 'appSessionCipherKey';
const KEY_LENGTH = 32;

const cipher = managedNonce(gcm, (length = gcm.nonceLength) => randomBytes(length));

async function encipherSession(text: string): Promise<string> {
  const key = (await readKey()) ?? (await makeKey());
  return bytesToHex(cipher(key).encrypt(utf8ToBytes(text)));
}

/** Nothing for a text of no use any more: its key went with a logout, or it is damaged. */
async function decipherSession(cipherText: string): Promise<string | undefined> {
  const key = await readKey();
  try {
    return key && bytesToUtf8(cipher(key).decrypt(hexToBytes(cipherText)));
  } catch {
    return undefined;
  }
}

/** Read anew each time: a key kept in memory would outlive the logout that removed it. */
async function readKey(): Promise<Uint8Array | undefined> {
  const record = await limitWait(secureStore.get(KEY_SERVICE));
  return record ? hexToBytes(record.secret) : undefined;
}

async function makeKey(): Promise<Uint8Array> {
  const key = randomBytes(KEY_LENGTH);
  await limitWait(secureStore.set(KEY_SERVICE, KEY_SERVICE, bytesToHex(key)));
  return key;
}
