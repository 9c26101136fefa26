import { sealedTexts, textsInMemory } from './secretTexts';

/** Where the simulated phone runs: in a web page, in tests, or in a local build on a real phone. */
export const surroundings: 'page' | 'tests' | 'phone' =
  typeof document === 'undefined' ? 'tests' : 'page';

export const secretTexts = surroundings === 'page' ? sealedTexts : textsInMemory;

const inTests = new Map<string, string>();

/**
 * A synchronous store of texts, because the simulated modules read their state while they are
 * loaded.
 */
export const texts = {
  get: (key: string): string | null =>
    surroundings === 'page' ? localStorage.getItem(key) : (inTests.get(key) ?? null),
  set: (key: string, text: string): void =>
    surroundings === 'page' ? localStorage.setItem(key, text) : void inTests.set(key, text),
  delete: (key: string): void =>
    surroundings === 'page' ? localStorage.removeItem(key) : void inTests.delete(key),
  keys: (): string[] =>
    surroundings === 'page' ? Object.keys(localStorage) : Array.from(inTests.keys()),
};

/** The SHA-256 digest of a text, in hexadecimal digits. */
export async function digestOf(text: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text));
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
