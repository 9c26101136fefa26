import { utf8ToBytes } from '@noble/ciphers/utils.js';
import { bytesToBase64 } from '@/platform/text/base64';
import { Crypto } from './Crypto';
import { encryptForKey } from './encryptForKey';
import { readPublicKey } from './readPublicKey';

/** Encrypts short texts, such as passwords, for the owner of a public key. */
export class RSACrypto extends Crypto {
  /** Bits of the backend's keys. */
  readonly keySize = '2048';

  constructor(private readonly publicKey: string) {
    super();
  }

  /** Base64 of the cipher text; "false" when the key can't be used, which the backend refuses. */
  encrypt(text: string): string {
    try {
      return bytesToBase64(encryptForKey(readPublicKey(this.publicKey), utf8ToBytes(text)));
    } catch {
      return 'false';
    }
  }
}
