import type { SecureRecord, SecureStorage } from './contracts/storage';

/** A store of texts that only the app can read. */
export interface SecretTexts {
  set: (key: string, text: string) => Promise<void>;
  get: (key: string) => Promise<string | null>;
  delete: (key: string) => Promise<void>;
  keys: () => Promise<string[]>;
}

/** Builds a credential store on a store of texts. Each text contains a user name and its secret. */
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
