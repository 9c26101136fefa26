import type { Session } from '@/network/wire/Session';
import { createTurns } from '@/platform/async/createTurns';
import { AsyncStorageKey } from './AsyncStorageKey';
import { keyValueStore } from './keyValueStore';
import { decipherSession, encipherSession } from './sessionCipher';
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
