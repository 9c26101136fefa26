import type { PhoneModule } from './PhoneModule';
import { secureTexts } from './secureTexts';

const texts = secureTexts('encrypted-storage');

export const encryptedStorage: PhoneModule<'EncryptedStorage'> = {
  calls: {
    setItem: (key, text) => texts.set(key, text).then(() => true),
    getItem: texts.get,
    removeItem: (key) => texts.delete(key).then(() => true),
    clear: () => texts.clear().then(() => true),
  },
};
