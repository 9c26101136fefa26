/*
 * Stores a key and a token through `storedCredentials`, then checks what `fetchCLCredentials`
 * restores from them, depending on the token's expiry.
 */
import '@/app/store';
import { phone } from '@/native/simulated/phone';
import { now } from '@/platform/chance';
import { fetchCLCredentials } from './fetchCLCredentials';
import { storeNPCIKey, storeNPCIToken } from './storedCredentials';

const HOUR = 3_600_000;

beforeEach(async () => {
  await phone.reset();
  // An expiry of 1 is long past, yet the key is still restored: only the token's expiry is
  // compared with the clock.
  await storeNPCIKey('k', 1);
});

test('a valid token is restored together with the key', async () => {
  const expiry = now() + HOUR;
  await storeNPCIToken('t', expiry);
  expect(await fetchCLCredentials()).toEqual({
    npciKeyStore: { key: 'k', expiry: 1 },
    npciTokenStore: { token: 't', expiry },
  });
});

test('an expired token is replaced by a challenge for a new one', async () => {
  await storeNPCIToken('t', now() - HOUR);
  const credentials = await fetchCLCredentials();
  expect(credentials.npciTokenStore).toBeUndefined();
  expect(credentials.challenge).toMatchObject({ challengeType: 'rotate' });
});
