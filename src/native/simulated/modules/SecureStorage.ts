import type { SecureRecord } from '../../contracts/SecureStorage';
import { defineModule } from '../defineModule';
import { secretTexts } from '../secretTexts';

const records = secretTexts('phone-secure-storage');

export const secureStorage = defineModule('SecureStorage', {
  calls: () => ({
    set: (service, username, secret) => records.set(service, JSON.stringify({ username, secret })),
    get: async (service) => {
      const text = await records.get(service);
      return text === null ? null : (JSON.parse(text) as SecureRecord);
    },
    delete: records.delete,
    services: records.keys,
  }),
  secrets: { set: [2] },
  reset: records.clear,
});
