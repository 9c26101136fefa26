import type { SecureRecord } from '../contracts/SecureStorage';
import type { PhoneModule } from './PhoneModule';
import { secureTexts } from './secureTexts';

const records = secureTexts('secure-storage');

export const secureStorage: PhoneModule<'SecureStorage'> = {
  calls: {
    set: (service, username, secret) => records.set(service, JSON.stringify({ username, secret })),
    get: async (service) => {
      const text = await records.get(service);
      return text === null ? null : (JSON.parse(text) as SecureRecord);
    },
    delete: records.delete,
    services: records.keys,
  },
};
