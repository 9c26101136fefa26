import { gcm } from '@noble/ciphers/aes.js';
import {
  bytesToHex,
  bytesToUtf8,
  hexToBytes,
  managedNonce,
  utf8ToBytes,
} from '@noble/ciphers/utils.js';
import { limitWait } from '@/platform/async/limitWait';
import { randomBytes } from '@/platform/chance/chance';
import { secureStore } from './secureStore';

/** Logout sweeps this service with the others, and so makes every older cipher text worthless. */
const KEY_SERVICE = 'appSessionCipherKey';
const KEY_LENGTH = 32;

const cipher = managedNonce(gcm, (length = gcm.nonceLength) => randomBytes(length));

export async function encipherSession(text: string): Promise<string> {
  const key = (await readKey()) ?? (await makeKey());
  return bytesToHex(cipher(key).encrypt(utf8ToBytes(text)));
}

/** Nothing for a text of no use any more: its key went with a logout, or it is damaged. */
export async function decipherSession(cipherText: string): Promise<string | undefined> {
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
