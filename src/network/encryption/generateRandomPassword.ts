import { randomBelow } from './randomBelow';

/** Each takes one byte, so that a password of 16 characters is a key of 16 bytes. */
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.!*+';

export function generateRandomPassword(length = 16): string {
  return Array.from({ length }, () => ALPHABET.charAt(randomBelow(ALPHABET.length))).join('');
}
