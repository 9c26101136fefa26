/*
 * Tests how the NPCI token and key are stored, read and deleted, against a simulated phone whose
 * calls can be made to fail, answer wrongly or stay silent. Each test starts with a reset phone
 * and a new store. The checks compare three things: the state, the two storages, and the events
 * that were reported.
 */
import { configureStore } from '@reduxjs/toolkit';
import { phone } from '@/native/simulated/phone';
import { EncryptedStorageManager, secureStore } from '@/platform/storage/secureStore';
import { holdStore } from '@/platform/storeRef';
import { CLContextSlice, updateCLChallengeStore } from './CLContextSlice';
import {
  deleteKeychainStoreHard,
  deleteNPCIKey,
  deleteNPCIToken,
  retrieveNPCIKey,
  retrieveNPCIToken,
  storeNPCIKey,
  storeNPCIToken,
} from './storedCredentials';

const challenge = { challenge: 'c', challengeType: 'initial' };
const token = { token: 't', expiry: 5 };
const key = { key: 'k', expiry: 6 };
const broken = new Error('broken');

/**
 * Makes a new store that already holds a challenge, and returns a function that reads the current
 * credentials from it. Without holdStore, the dispatches of the tested code wouldn't reach this
 * store.
 */
function start() {
  const store = configureStore({
    reducer: { CLStore: CLContextSlice.reducer, Device: () => ({}) },
  });
  holdStore(store as never);
  store.dispatch(updateCLChallengeStore(challenge));
  return () => store.getState().CLStore.clStore;
}

/**
 * A timer fires only after the promise callbacks that are already queued. Tests use this to wait
 * for background work that gives them no promise.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
/**
 * Looks at one service only, so an event that goes to several is listed once. The last entry is
 * the first of the three attributes that is set; because of ??, a status of false is kept and not
 * skipped.
 */
const reported = () =>
  phone.events
    .filter(({ service }) => service === 'NewRelicAgent')
    .map(({ name, attributes }) => [
      name,
      attributes.keychainServiceName,
      attributes.espWriteStatus ?? attributes.espReadStatus ?? attributes.keychainError,
    ]);

beforeEach(() => phone.reset());

test('the token and the key are stored, and only the token removes the challenge', async () => {
  const held = start();
  await storeNPCIKey('k', 6);
  // The challenge has to survive here, because only a stored token answers it.
  expect(held()).toEqual({ challenge, npciKeyStore: key });
  await storeNPCIToken('t', 5);
  expect(held()).toEqual({ npciKeyStore: key, npciTokenStore: token });
  expect(await secureStore.get('upi_token')).toEqual({
    username: 'upi_token',
    secret: '{"token":"t","expiry":5}',
  });
  expect([await retrieveNPCIToken(), await retrieveNPCIKey()]).toEqual([token, key]);
  expect(reported()).toEqual([]);
});

test('the fallback is used if the credential store fails, but not if it is only empty', async () => {
  const held = start();
  // A prepared rejection is used up by one call. The read below therefore gets a normal answer
  // from the credential store.
  phone.reject('SecureStorage', 'set', broken);
  await storeNPCIKey('k', 6);
  expect(held()?.npciKeyStore).toEqual(key);
  // The key is now only in the fallback. The credential store answers that it has no entry, which
  // isn't a failure, so the fallback isn't read.
  expect(await retrieveNPCIKey()).toBeNull();
  phone.reject('SecureStorage', 'get', broken);
  expect(await retrieveNPCIKey()).toEqual(key);
  await storeNPCIKey('newer', 7);
  // The credential store has taken the newer key, so the older copy has to be gone from the
  // fallback.
  expect(await EncryptedStorageManager.getItem('upi_key')).toBeNull();
  phone.answer('SecureStorage', 'get', { username: 'upi_token', secret: 'damaged' });
  // "damaged" isn't JSON, so parsing throws and the read turns to the fallback. That has no token
  // either, which gives null and an espReadStatus of false.
  expect(await retrieveNPCIToken()).toBeNull();

  phone.reject('SecureStorage', 'set', broken);
  phone.reject('EncryptedStorage', 'setItem', broken);
  await storeNPCIToken('t', 5);
  // Even if neither storage takes the token, the write doesn't reject, and the token can be used
  // from the state.
  expect(held()?.npciTokenStore).toEqual(token);
  expect(reported()).toEqual([
    ['RN_KEYCHAIN_WRITE_FAILURE', 'upi_key', true],
    ['RN_KEYCHAIN_READ_FAILURE', 'upi_key', true],
    ['RN_KEYCHAIN_READ_FAILURE', 'upi_token', false],
    ['RN_KEYCHAIN_WRITE_FAILURE', 'upi_token', false],
  ]);
});

test('the fallback is used if the credential store never answers', async () => {
  const held = start();
  // This promise never settles, so only the time limit around the call can end the wait.
  const silence = new Promise<never>(() => undefined);
  jest.useFakeTimers();
  phone.answer('SecureStorage', 'set', silence);
  const stored = storeNPCIKey('k', 6);
  // The time limit has to run out within these 5000 ms. Otherwise the next line would wait
  // forever, as fake timers don't advance by themselves.
  await jest.advanceTimersByTimeAsync(5000);
  await stored;
  expect(held()?.npciKeyStore).toEqual(key);
  phone.answer('SecureStorage', 'get', silence);
  const read = retrieveNPCIKey();
  await jest.advanceTimersByTimeAsync(5000);
  expect(await read).toEqual(key);

  await secureStore.set('upi_key', 'upi_key', 'secret');
  phone.answer('SecureStorage', 'delete', silence);
  const wiped = deleteKeychainStoreHard();
  await jest.advanceTimersByTimeAsync(5000);
  // The silent call counts as not deleted when its time is up. The second pass then deletes the
  // secret, so the result is still true.
  expect(await wiped).toBe(true);
  // Later tests wait with settle, whose timer would never fire under fake timers.
  jest.useRealTimers();
});

test.each([
  ['confirms', () => undefined, ['RN_KEYCHAIN_DELETE_SUCCESS', 'upi_token', undefined]],
  [
    'does not confirm',
    () => phone.answer('SecureStorage', 'delete', false),
    ['RN_KEYCHAIN_DELETE_FAILURE', 'upi_token', undefined],
  ],
  [
    'fails',
    () => phone.reject('SecureStorage', 'delete', broken),
    ['RN_KEYCHAIN_DELETE_FAILURE', 'upi_token', '{"name":"Error","message":"broken"}'],
  ],
])(
  'a deleted token leaves no copy in the fallback when the credential store %s',
  async (_, prepare, event) => {
    const held = start();
    await storeNPCIToken('t', 5);
    // A successful write leaves no fallback copy, so the test puts one there itself.
    await EncryptedStorageManager.setItem('upi_token', JSON.stringify(token));
    prepare();
    deleteNPCIToken();
    // Checked before any waiting, because the token has to leave the state synchronously.
    expect(held()?.npciTokenStore).toBeUndefined();
    await settle();
    expect(await EncryptedStorageManager.getItem('upi_token')).toBeNull();
    expect(reported()).toEqual([event]);
  },
);

test('deleting the stored key does not remove the key in use', async () => {
  const held = start();
  await storeNPCIKey('k', 6);
  phone.reject('SecureStorage', 'delete', broken);
  await deleteNPCIKey();
  // The first call fails and is reported. The second is confirmed and adds no event, so exactly
  // one is expected below.
  await deleteNPCIKey();
  expect(await secureStore.get('upi_key')).toBeNull();
  expect(held()?.npciKeyStore).toEqual(key);
  expect(reported()).toEqual([['RN_KEYCHAIN_DELETE_FAILURE', 'upi_key', undefined]]);
});

describe('logout', () => {
  beforeEach(async () => {
    start();
    // The session, which logout must keep, and two secrets that it must delete.
    for (const service of ['appSessionService', 'KvMpinPerm', 'upi_key']) {
      await secureStore.set(service, service, 'secret');
    }
    await EncryptedStorageManager.setItem('upi_key', 'secret');
    await EncryptedStorageManager.setItem('upi_token', 'secret');
  });

  const fallbackCopies = async () => [
    await EncryptedStorageManager.getItem('upi_key'),
    await EncryptedStorageManager.getItem('upi_token'),
  ];

  test('tries up to six times to delete each secret, and keeps the session', async () => {
    // The first pass tries both secrets and deletes the PIN. The key can't be deleted in any pass.
    phone.delay('SecureStorage', 'delete', 0);
    // One rejection for each pass. The delay above is used up by the first call, which deletes the
    // PIN, so all six rejections meet the key.
    for (let pass = 1; pass <= 6; pass += 1) {
      phone.reject('SecureStorage', 'delete', broken);
    }
    expect(await deleteKeychainStoreHard()).toBe(false);
    expect(await secureStore.services()).toEqual(['appSessionService', 'upi_key']);
    // Two calls in the first pass and one in each of the five that follow: 2 + 5 = 7.
    expect(phone.calls('SecureStorage', 'delete')).toHaveLength(7);
    expect(await fallbackCopies()).toEqual([null, null]);
    // Failed deletions show only in the returned false; an event is sent only if the cleanup
    // itself throws.
    expect(reported()).toEqual([]);
  });

  test('deletes the fallback copies even if the secrets can’t be listed', async () => {
    phone.reject('SecureStorage', 'services', broken);
    await deleteKeychainStoreHard();
    // The removal of these copies starts before the secrets are listed and uses fixed names, so a
    // failed listing can't stop it.
    expect(await fallbackCopies()).toEqual([null, null]);
    expect(reported()).toEqual([['RN_KEYCHAIN_DELETE_FAILURE', 'KEYCHAIN_CLEANUP', undefined]]);
  });
});
