import { randomUUID, getRandomValues } from 'expo-crypto';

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

/** Replaces what is given until the returned function is called. */
export function setChance(replacement: Partial<Chance>): () => void {
  const before = current;
  current = { ...before, ...replacement };
  return () => {
    current = before;
  };
}
