import { cbc } from '@noble/ciphers/aes.js';
import { bytesToNumberBE, hexToBytes, numberToBytesBE, utf8ToBytes } from '@noble/ciphers/utils.js';
import { randomBelow } from '@/platform/chance';
import { HYBRID_VECTOR } from '@/platform/settings/buildSettings';
import { base64ToBytes, bytesToBase64 } from '@/platform/text/base64';

/** Encrypts a body with a new random password, and this password with the server's public key. */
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

/** Each of these characters takes one byte, so a password of 16 characters is a key of 16 bytes. */
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.!*+';

export function generateRandomPassword(length = 16): string {
  return Array.from({ length }, () => ALPHABET.charAt(randomBelow(ALPHABET.length))).join('');
}

/** Base class of ciphers for texts that only the backend can decrypt. */
export class Crypto {
  decrypt(text: string): string {
    return `Decrypt not implemented: ${text}`;
  }
}

/**
 * AES-CBC with the bytes of a password as the key. The initialisation vector is always the same, so
 * each password must be used for one text only.
 */
export class AESCrypto extends Crypto {
  constructor(private readonly password: string) {
    super();
  }

  /** Returns the cipher text in Base64, without the initialisation vector. */
  encrypt(text: string): string {
    const cipher = cbc(utf8ToBytes(this.password), this.getIV());
    return bytesToBase64(cipher.encrypt(utf8ToBytes(text)));
  }

  getIV(): Uint8Array {
    return hexToBytes(HYBRID_VECTOR);
  }
}

/** Encrypts short texts, such as passwords, with a public key. */
export class RSACrypto extends Crypto {
  /** Length of the backend's keys in bits. */
  readonly keySize = '2048';

  constructor(private readonly publicKey: string) {
    super();
  }

  /**
   * Returns the cipher text in Base64. If the key can't be used, it returns "false", which the
   * backend refuses.
   */
  encrypt(text: string): string {
    try {
      return bytesToBase64(encryptForKey(readPublicKey(this.publicKey), utf8ToBytes(text)));
    } catch {
      return 'false';
    }
  }
}

const SHORTEST_PADDING = 8;

/**
 * RSA with the padding of PKCS#1 version 1.5, which the crypto APIs of browsers and phones don't
 * offer. The well-known library `node-forge` does, but where `crypto` is missing, as in React
 * Native, it makes its random numbers with `Math.random`, which others could guess. That is why the
 * few steps are written out here.
 */
function encryptForKey({ modulus, exponent, size }: PublicKey, message: Uint8Array): Uint8Array {
  const paddingLength = size - message.length - 3;
  if (paddingLength < SHORTEST_PADDING) {
    throw new Error('The message is too long for the key');
  }
  // The first zero marks the end of the padding, so the padding must not contain one.
  const padding = Array.from({ length: paddingLength }, () => 1 + randomBelow(255));
  const block = Uint8Array.of(0, 2, ...padding, 0, ...message);
  return numberToBytesBE(power(bytesToNumberBE(block), exponent, modulus), size);
}

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  let square = base;
  for (let bits = exponent; bits > 0n; bits >>= 1n) {
    if (bits & 1n) {
      result = (result * square) % modulus;
    }
    square = (square * square) % modulus;
  }
  return result;
}

interface PublicKey {
  modulus: bigint;
  exponent: bigint;
  /** Length in bytes of the modulus, and of every text that is encrypted with the key. */
  size: number;
}

interface Field {
  tag: number;
  content: Uint8Array;
}

const INTEGER = 0x02;
const BIT_STRING = 0x03;
const SEQUENCE = 0x30;

/** Reads an RSA key from PEM or plain Base64, in the SPKI or the PKCS#1 format. */
function readPublicKey(text: string): PublicKey {
  const der = base64ToBytes(text.replace(/-----[^-]*-----|\s/g, ''));
  const outer = sequenceIn(der);
  // The SPKI format has the algorithm first, and then the key inside a bit string.
  const wrapped = outer.find(({ tag }) => tag === BIT_STRING);
  const [modulus, exponent] = wrapped ? sequenceIn(wrapped.content.subarray(1)) : outer;
  if (modulus?.tag !== INTEGER || exponent?.tag !== INTEGER) {
    throw new Error('This is no RSA public key');
  }
  const number = bytesToNumberBE(modulus.content);
  return {
    modulus: number,
    exponent: bytesToNumberBE(exponent.content),
    size: Math.ceil(number.toString(16).length / 2),
  };
}

function sequenceIn(der: Uint8Array): Field[] {
  const [sequence] = fieldsIn(der);
  if (sequence?.tag !== SEQUENCE) {
    throw new Error('This is no key');
  }
  return fieldsIn(sequence.content);
}

/**
 * Splits DER data into its fields. Each consists of a tag, the length of its content, and the
 * content.
 */
function fieldsIn(der: Uint8Array): Field[] {
  const fields: Field[] = [];
  let at = 0;
  while (at < der.length) {
    const [tag = 0, shortLength = 0] = der.subarray(at, at + 2);
    at += 2;
    let length = shortLength;
    if (shortLength > 127) {
      // For long content, this byte only says how many bytes the length takes.
      const bytes = der.subarray(at, at + shortLength - 128);
      length = Number(bytesToNumberBE(bytes));
      at += bytes.length;
    }
    const content = der.subarray(at, at + length);
    if (content.length < length) {
      throw new Error('The key ends too early');
    }
    fields.push({ tag, content });
    at += length;
  }
  return fields;
}
