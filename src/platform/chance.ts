import { getRandomValues, randomUUID } from 'expo-crypto';

/** The whole app takes the time, new ids and random bytes from here, so that tests can fix them. */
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

/** The current time in epoch milliseconds. */
export const now = () => current.now();
/** A fresh version-4 UUID. */
export const newId = () => current.newId();
export const randomBytes = (length: number) => current.randomBytes(length);

/** A random whole number from 0 to `limit` - 1. The limit can be 256 at most. */
export function randomBelow(limit: number): number {
  // If the highest bytes weren't skipped, low numbers would come up more often than others.
  const end = 256 - (256 % limit);
  for (;;) {
    const [byte = end] = randomBytes(1);
    if (byte < end) {
      return byte % limit;
    }
  }
}

/** Replaces the given functions until the returned function is called. */
export function setChance(replacement: Partial<Chance>): () => void {
  const before = current;
  current = { ...before, ...replacement };
  return () => {
    current = before;
  };
}
