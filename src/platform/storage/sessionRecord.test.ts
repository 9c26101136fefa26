/*
 * Checks that a session survives storage in encrypted form, using a simulated phone for the
 * credential store. The cipher text lies in the key-value store under 'SESSION' and its key in
 * secure storage, so the tests damage, delete or block one of the two and then read the session
 * back. Both places are emptied before each test.
 */
import { phone } from '@/native/simulated/phone';
import type { Session } from '@/network/wire/session';
import { loadAs } from '@/testing/phoneVariants';
import { keyValueStore } from './keyValueStore';
import { secureStore } from './secureStore';
import { retrieveSessionAsyncStorage, storeSessionAsyncStorage } from './sessionRecord';

const session = { isLoggedIn: true, at: 'secret', firstName: 'Zoë' } as Session;
/**
 * Differs in one field, which shows which of two writes was stored last.
 */
const other = { ...session, at: 'another' };

const storedText = () => keyValueStore.get('SESSION');

beforeEach(async () => {
  await phone.reset();
  await keyValueStore.clearAll();
});

/** Deletes the same secrets as a logout, which keeps only this one service. */
async function deleteSecretsAsLogout() {
  const services = (await secureStore.services()).filter((name) => name !== 'appSessionService');
  await Promise.all(services.map((name) => secureStore.delete(name)));
}

test('a session is stored encrypted and comes back as it was', async () => {
  expect(await retrieveSessionAsyncStorage()).toBeNull();
  expect(await storeSessionAsyncStorage(session)).toBe(true);
  const text = await storedText();
  // Hex text can't start with a brace, and that is how a read tells it from an old plain-text
  // session.
  expect(text).toMatch(/^[0-9a-f]+$/);
  expect(await retrieveSessionAsyncStorage()).toEqual(session);

  await storeSessionAsyncStorage(session);
  // Each encryption uses a new random nonce, so even an equal session gives another text.
  expect(await storedText()).not.toBe(text);
});

test('after a logout the old session is unreadable, and the next ones share a new key', async () => {
  await storeSessionAsyncStorage(session);
  await deleteSecretsAsLogout();
  expect(await retrieveSessionAsyncStorage()).toBeNull();

  // Both writes start at once but run in turn: the first makes the key and the second finds it.
  await Promise.all([storeSessionAsyncStorage(session), storeSessionAsyncStorage(other)]);
  expect(await retrieveSessionAsyncStorage()).toEqual(other);
  // One key was made before the logout and one after it. Had the two writes overlapped, there
  // could be a third.
  expect(phone.calls('SecureStorage', 'set')).toHaveLength(2);
});

test('a session that was stored as plain text is read and then encrypted', async () => {
  await keyValueStore.set('SESSION', JSON.stringify(session));
  expect(await retrieveSessionAsyncStorage()).toEqual(session);
  expect(await storedText()).toMatch(/^[0-9a-f]+$/);
  // This read takes the other path, because the text is now encrypted.
  expect(await retrieveSessionAsyncStorage()).toEqual(session);
});

test('the call fails and the stored session stays if the key cannot be read', async () => {
  await storeSessionAsyncStorage(session);
  phone.reject('SecureStorage', 'get', new Error('locked'));
  await expect(storeSessionAsyncStorage(other)).rejects.toThrow('locked');
  // The rejection is used up by one call, so it is set again here, and the last read below
  // succeeds. A failed key read must not lead to a new key, which would make the stored session
  // unreadable.
  phone.reject('SecureStorage', 'get', new Error('locked'));
  await expect(retrieveSessionAsyncStorage()).rejects.toThrow('locked');
  expect(await retrieveSessionAsyncStorage()).toEqual(session);
});

test('a stored text that cannot be deciphered counts as no session', async () => {
  await storeSessionAsyncStorage(session);
  // The first text is still valid hex, but the extra byte breaks the GCM authentication. The
  // second one isn't hex at all.
  for (const damaged of [`${await storedText()}00`, 'no text of ours']) {
    await keyValueStore.set('SESSION', damaged);
    expect(await retrieveSessionAsyncStorage()).toBeNull();
  }
});

test('on iOS native code gets the same encrypted session', async () => {
  const { texts } = loadAs('ios', () => {
    const record = require('./sessionRecord') as typeof import('./sessionRecord');
    // Loaded together with the record module, so that both work on the same storage.
    const store = require('./keyValueStore') as typeof import('./keyValueStore');
    const ios = require('@/native/simulated/phone') as typeof import('@/native/simulated/phone');
    return {
      texts: async () => {
        await record.storeSessionAsyncStorage(session);
        const { values } = ios.phone.modules.UserDefaultsModule.state;
        return [values.SESSION, await store.keyValueStore.get('SESSION')];
      },
    };
  });
  const [mirrored, stored] = await texts();
  expect(mirrored).toMatch(/^[0-9a-f]+$/);
  // Equal texts mean that the session was encrypted once and then stored in both places, since a
  // second encryption would differ.
  expect(mirrored).toBe(stored);
});
