import { cbc } from '@noble/ciphers/aes.js';
import { hexToBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { HYBRID_VECTOR } from '@/platform/settings/buildSettings';
import { bytesToBase64 } from '@/platform/text/base64';
import { Crypto } from './Crypto';

/**
 * AES-CBC under a password whose bytes are the key. The vector is always the same, so a password
 * serves for one text only.
 */
export class AESCrypto extends Crypto {
  constructor(private readonly password: string) {
    super();
  }

  /** Base64 of the cipher text alone. */
  encrypt(text: string): string {
    const cipher = cbc(utf8ToBytes(this.password), this.getIV());
    return bytesToBase64(cipher.encrypt(utf8ToBytes(text)));
  }

  getIV(): Uint8Array {
    return hexToBytes(HYBRID_VECTOR);
  }
}
