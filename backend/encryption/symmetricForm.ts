import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';

/** The name of the symmetric form in headers. */
export const SYMMETRIC = 'SYM_DECXTKE';

/** The app and the backend compute the key from these values, so the key itself is never sent. */
export interface SymmetricKey {
  accountId: string;
  offset: number;
}

/**
 * The hash by which the phone's SMS service knows the app. The simulated phone uses the same one.
 */
const APP_HASH = 'aB3dE5fG7hJ';
const VECTOR_LENGTH = 16;

export function openSymmetric(text: string, key: SymmetricKey): string {
  const bytes = Buffer.from(text, 'base64');
  const vector = bytes.subarray(0, VECTOR_LENGTH);
  const decipher = createDecipheriv('aes-256-cbc', bytesOf(key), vector);
  return Buffer.concat([
    decipher.update(bytes.subarray(VECTOR_LENGTH)),
    decipher.final(),
  ]).toString();
}

export function sealSymmetric(text: string, key: SymmetricKey): string {
  const vector = randomBytes(VECTOR_LENGTH);
  const cipher = createCipheriv('aes-256-cbc', bytesOf(key), vector);
  return Buffer.concat([vector, cipher.update(text), cipher.final()]).toString('base64');
}

/**
 * Computes the key: 32 bytes of the account's id, in which every `offset`-th byte is replaced by
 * the next byte of the app's hash.
 */
function bytesOf({ accountId, offset }: SymmetricKey): Buffer {
  const bytes = Buffer.from(accountId.slice(3, 35));
  // Bytes past the end of a buffer are ignored.
  Buffer.from(APP_HASH).forEach((byte, index) => (bytes[index * offset] = byte));
  return bytes;
}
