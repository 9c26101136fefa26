import { bytesToNumberBE } from '@noble/ciphers/utils.js';
import { base64ToBytes } from '@/platform/text/base64';

export interface PublicKey {
  modulus: bigint;
  exponent: bigint;
  /** Bytes of the modulus, and so of every text that is encrypted for the key. */
  size: number;
}

interface Field {
  tag: number;
  content: Uint8Array;
}

const INTEGER = 0x02;
const BIT_STRING = 0x03;
const SEQUENCE = 0x30;

/** Reads an RSA key from PEM or bare Base64, in either of its two usual forms (SPKI, PKCS#1). */
export function readPublicKey(text: string): PublicKey {
  const der = base64ToBytes(text.replace(/-----[^-]*-----|\s/g, ''));
  const outer = sequenceIn(der);
  // The SPKI form names the algorithm first and wraps the key into a bit string.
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

/** Each field of a DER record is a tag, the length of its content, and the content. */
function fieldsIn(der: Uint8Array): Field[] {
  const fields: Field[] = [];
  let at = 0;
  while (at < der.length) {
    const [tag = 0, shortLength = 0] = der.subarray(at, at + 2);
    at += 2;
    let length = shortLength;
    if (shortLength > 127) {
      // The length stands in that many further bytes.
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
