import type { SecureRecord, SecureStorage } from './contracts/storage';

/** Texts that no one but the app may read, by key. */
export interface SecretTexts {
  set: (key: string, text: string) => Promise<void>;
  get: (key: string) => Promise<string | null>;
  delete: (key: string) => Promise<void>;
  keys: () => Promise<string[]>;
}

/** A credential store over one that holds plain texts: user name and secret share a text. */
export function secureRecords(texts: SecretTexts): SecureStorage {
  return {
    set: (service, username, secret) => texts.set(service, JSON.stringify({ username, secret })),
    get: async (service) => {
      const text = await texts.get(service);
      return text === null ? null : (JSON.parse(text) as SecureRecord);
    },
    delete: (service) => texts.delete(service).then(() => true),
    services: texts.keys,
  };
}
