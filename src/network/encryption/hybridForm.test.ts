import { createPublicKey } from 'node:crypto';
import { hybridKey, openHybrid } from '../../../backend/encryption/hybridForm';
import { AESCrypto, generateRandomPassword, RSACrypto } from './hybridForm';

const text = JSON.stringify({ note: 'Chai ₹20, मुंबई 😀' });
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

test.each([
  ['nothing', ''],
  ['another text', 'no key'],
  ['a key without its end', bare('pkcs1').slice(0, -4)],
])('%s is no key', (_, publicKey) => {
  expect(new RSACrypto(publicKey).encrypt('password')).toBe('false');
});
