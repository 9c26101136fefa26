import { getRandomValues, randomUUID } from 'expo-crypto';

/** Time, ids and randomness of the whole app, so that a test can pin them down. */
export interface Chance {
  now: () => number;
  newId: () => string;
  randomBytes: (length: number) => Uint8Array;
}

const real: Chance = {
  now: () => Date.now(),
  newId: () => randomUUID(),
  randomBytes: (length) => getRandomValues(new Uint8Array(length)),
};

let current = real;

/** Epoch milliseconds. */
export const now = () => current.now();
/** A fresh version-4 UUID. */
export const newId = () => current.newId();
export const randomBytes = (length: number) => current.randomBytes(length);

/** A whole number from 0 up to, not including, `limit` (256 at most), each equally likely. */
export function randomBelow(limit: number): number {
  // Bytes beyond the last whole multiple of the limit would favour the low numbers.
  const end = 256 - (256 % limit);
  for (;;) {
    const [byte = end] = randomBytes(1);
    if (byte < end) {
      return byte % limit;
    }
  }
}

/** Replaces what is given until the returned function is called. */
export function setChance(replacement: Partial<Chance>): () => void {
  const before = current;
  current = { ...before, ...replacement };
  return () => {
    current = before;
  };
}
