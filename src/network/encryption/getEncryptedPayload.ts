import { AESCrypto } from './AESCrypto';
import { generateRandomPassword } from './generateRandomPassword';
import { RSACrypto } from './RSACrypto';

/** The hybrid form of a body: under a fresh password, which only the owner of the key can read. */
export function getEncryptedPayload(
  body: object,
  publicKey: string,
): { payload: string; password: string } {
  const password = generateRandomPassword();
  return {
    payload: new AESCrypto(password).encrypt(JSON.stringify(body)),
    password: new RSACrypto(publicKey).encrypt(password),
  };
}
