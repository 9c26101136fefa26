import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';

/** The form's name in headers. */
export const SYMMETRIC = 'SYM_DECXTKE';

/** Both sides build the key from these: it never travels. */
export interface SymmetricKey {
  accountId: string;
  offset: number;
}

/** What the phone's SMS service calls the app; the simulated phone says the same. */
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

/** 32 bytes of the account's id, every `offset`-th replaced by the next one of the app's hash. */
function bytesOf({ accountId, offset }: SymmetricKey): Buffer {
  const bytes = Buffer.from(accountId.slice(3, 35));
  // A buffer ignores what is written behind its end.
  Buffer.from(APP_HASH).forEach((byte, index) => (bytes[index * offset] = byte));
  return bytes;
}
