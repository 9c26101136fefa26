import {
  constants,
  createDecipheriv,
  generateKeyPairSync,
  privateDecrypt,
  type KeyObject,
} from 'node:crypto';
import type { ActionEncryption } from '@/network/wire/action';
import { HYBRID_VECTOR } from '../../src/platform/settings/hybridVector.ts';
import { version } from '../builders/page.ts';

interface OwnKey extends Required<ActionEncryption> {
  privateKey: KeyObject;
}

let ownKey: OwnKey | undefined;

/**
 * The key pair for the hybrid form. The server's actions contain the public key, with which the app
 * encrypts. The pair is created when it is first needed, and never stored.
 */
export function hybridKey(): OwnKey {
  ownKey ??= createKey();
  return ownKey;
}

function createKey(): OwnKey {
  const pair = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const publicKey = pair.publicKey.export({ type: 'spki', format: 'pem' }) as string;
  return { publicKey, keyId: version(publicKey), privateKey: pair.privateKey };
}

/** Decrypts a body. Its password was encrypted with the public key. */
export function openHybrid(text: string, encryptedPassword: string, keyId: string): string {
  const { privateKey, keyId: ownId } = hybridKey();
  if (keyId !== ownId) {
    throw new Error(`There is no key ${keyId}`);
  }
  const password = privateDecrypt(
    { key: privateKey, padding: constants.RSA_PKCS1_PADDING },
    Buffer.from(encryptedPassword, 'base64'),
  );
  const decipher = createDecipheriv('aes-128-cbc', password, Buffer.from(HYBRID_VECTOR, 'hex'));
  return decipher.update(text, 'base64', 'utf8') + decipher.final('utf8');
}
