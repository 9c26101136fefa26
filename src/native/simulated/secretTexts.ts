import { isInPage } from './phoneMemory';
import { sealedTexts } from './sealedTexts';

/** Texts that no one but the app may read, by key. */
export interface SecretTexts {
  set: (key: string, text: string) => Promise<void>;
  get: (key: string) => Promise<string | null>;
  delete: (key: string) => Promise<void>;
  keys: () => Promise<string[]>;
  clear: () => Promise<void>;
}

/** Sealed in the browser's database; in a test's memory they lie as they are. */
export function secretTexts(database: string): SecretTexts {
  return isInPage ? sealedTexts(database) : textsInMemory();
}

function textsInMemory(): SecretTexts {
  const held = new Map<string, string>();
  return {
    set: async (key, text) => void held.set(key, text),
    get: async (key) => held.get(key) ?? null,
    delete: async (key) => void held.delete(key),
    keys: async () => Array.from(held.keys()),
    clear: async () => held.clear(),
  };
}
