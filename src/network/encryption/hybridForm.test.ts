/*
 * Encrypts as the app does, a body under a random password and that password under the public key,
 * then lets the backend's code undo both steps.
 */
import { createPublicKey } from 'node:crypto';
import { hybridKey, openHybrid } from '../../../backend/encryption/hybridForm';
import { AESCrypto, generateRandomPassword, RSACrypto } from './hybridForm';

const text = JSON.stringify({ note: 'Chai ₹20, मुंबई 😀' });
const { publicKey: pem, keyId } = hybridKey();
const key = createPublicKey(pem);
const base64Of = (type: 'spki' | 'pkcs1') => key.export({ type, format: 'der' }).toString('base64');

// SPKI wraps the key in a bit string, while PKCS#1 lists modulus and exponent directly, so the two
// take different branches when read.
test.each([
  ['PEM', pem],
  ['PEM in the PKCS#1 format', String(key.export({ type: 'pkcs1', format: 'pem' }))],
  ['Base64 without a PEM header', base64Of('spki')],
  ['Base64 in the PKCS#1 format', base64Of('pkcs1')],
])('the backend can decrypt a body if its public key is given as %s', (_, publicKey) => {
  const password = generateRandomPassword();
  const encryptedPassword = new RSACrypto(publicKey).encrypt(password);
  const body = new AESCrypto(password).encrypt(text);
  expect(openHybrid(body, encryptedPassword, keyId)).toBe(text);
});

// Errors in reading the key never reach the caller of encrypt.
test.each([
  ['an empty text', ''],
  ['a text that is no key', 'no key'],
  ['an incomplete key', base64Of('pkcs1').slice(0, -4)],
])('encryption returns "false" if the public key is %s', (_, publicKey) => {
  expect(new RSACrypto(publicKey).encrypt('password')).toBe('false');
});
