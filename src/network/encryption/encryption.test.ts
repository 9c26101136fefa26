/*
 * Round trips between the app's ciphers and the backend's counterparts, so each side is checked
 * against the other and not against itself. The hybrid form runs one way, from app to backend,
 * while the symmetric form is tried in both directions. The symmetric tests need signInAs first,
 * because the key is derived from the account id in the held state.
 */
import { createPublicKey } from 'node:crypto';
import { phone } from '@/native/simulated/phone';
import { holdStore } from '@/platform/storeRef';
import { hybridKey, openHybrid } from '../../../backend/encryption/hybridForm';
import { openSymmetric, sealSymmetric } from '../../../backend/encryption/symmetricForm';
import { AESCrypto, generateRandomPassword, RSACrypto } from './hybridForm';
import { DEXCConvertor } from './symmetricForm';

/** The shortest that gives a key. */
const accountId = '5f0c1c52-7a0e-4a8e-9a55-3d1c8f6b000';
const text = JSON.stringify({ note: 'Chai ₹20, मुंबई 😀' });

function signInAs(SESSION: { accountId?: string }): void {
  // Device stays empty, so the randomizer has to come from the app hash of the simulated phone.
  holdStore({ getState: () => ({ Auth: { SESSION }, Device: {} }) } as never);
}

describe('the form for a public key', () => {
  const { publicKey: pem, keyId } = hybridKey();
  const key = createPublicKey(pem);
  const bare = (type: 'spki' | 'pkcs1') => key.export({ type, format: 'der' }).toString('base64');

  test.each([
    ['PEM', pem],
    ['PEM of the older form', String(key.export({ type: 'pkcs1', format: 'pem' }))],
    ['bare Base64', bare('spki')],
    ['bare Base64 of the older form', bare('pkcs1')],
  ])('the backend reads what was encrypted for a key in %s', (_, publicKey) => {
    const password = generateRandomPassword();
    const encryptedPassword = new RSACrypto(publicKey).encrypt(password);
    const body = new AESCrypto(password).encrypt(text);
    expect(openHybrid(body, encryptedPassword, keyId)).toBe(text);
  });

  // The shortened key still declares its full length, so reading it throws, and encrypt turns the
  // error into "false".
  test.each([
    ['nothing', ''],
    ['another text', 'no key'],
    ['a key without its end', bare('pkcs1').slice(0, -4)],
  ])('%s is no key', (_, publicKey) => {
    expect(new RSACrypto(publicKey).encrypt('password')).toBe('false');
  });
});

describe('the symmetric form', () => {
  // With offset 8, the letters a to d land on 0, 8, 16 and 24; e would land on 32, past the end,
  // and is dropped.
  test.each([
    [3, 'abcdefghijk', 'a..b..c..d..e..f..g..h..i..j..k.'],
    [5, 'abc', 'a....b....c.....................'],
    [8, 'abcdefghijk', 'a.......b.......c.......d.......'],
  ])('with offset %i the key has %p in it so', (offset, randomizer, key) => {
    const base = `123${'.'.repeat(32)}`;
    expect(atob(DEXCConvertor.dexcCompilerParamGenerator(base, randomizer, offset))).toBe(key);
  });

  test('the backend and the app read each other', async () => {
    signInAs({ accountId });
    const { dexcString = '', dexcOffset = 0 } = (await DEXCConvertor.dexcCompiler(text)) ?? {};
    expect(openSymmetric(dexcString, { accountId, offset: dexcOffset })).toBe(text);

    // The line breaks check that the app strips them before it decodes the Base64.
    const answer = sealSymmetric(text, { accountId, offset: 8 }).replace(/.{20}/g, '$&\r\n');
    expect(await DEXCConvertor.dexcDecompiler(answer, 8)).toEqual(JSON.parse(text));
    expect(await DEXCConvertor.dexcDecompiler(answer, 7)).toBeNull();
  });

  // Without its first character the id has 34, one fewer than the minimum of 35.
  test.each([{}, { accountId: accountId.slice(1) }])('a user with %p has none', async (session) => {
    signInAs(session);
    expect(await DEXCConvertor.dexcCompiler(text)).toBeNull();
  });

  test('an app without a hash has none', async () => {
    signInAs({ accountId });
    phone.modules.OTPCaptureModule.change({ appHashes: [] });
    expect(await DEXCConvertor.dexcCompiler(text)).toBeNull();
  });
});
