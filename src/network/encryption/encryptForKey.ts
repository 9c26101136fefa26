import { bytesToNumberBE, numberToBytesBE } from '@noble/ciphers/utils.js';
import { randomBelow } from './randomBelow';
import type { PublicKey } from './readPublicKey';

const SHORTEST_PADDING = 8;

/** RSA with the padding of PKCS#1 version 1.5, which no crypto API of a browser or phone offers. */
export function encryptForKey(
  { modulus, exponent, size }: PublicKey,
  message: Uint8Array,
): Uint8Array {
  const paddingLength = size - message.length - 3;
  if (paddingLength < SHORTEST_PADDING) {
    throw new Error('The message is too long for the key');
  }
  // A zero ends the padding, so the padding itself has none.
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
