/*
 * Stores texts in a secret store of its own. The calls that write or delete answer true once the
 * store has finished, and reject if it does.
 */
import { defineModule } from '../defineModule';
import { secretTexts } from '../secretTexts';

const texts = secretTexts('phone-encrypted-storage');

export const encryptedStorage = defineModule('EncryptedStorage', {
  calls: () => ({
    setItem: (key, text) => texts.set(key, text).then(() => true),
    getItem: texts.get,
    removeItem: (key) => texts.delete(key).then(() => true),
    clear: () => texts.clear().then(() => true),
  }),
  secrets: { setItem: [1] },
  reset: texts.clear,
});
