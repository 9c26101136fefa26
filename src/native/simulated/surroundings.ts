import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';
import { Storage } from 'expo-sqlite/kv-store';
import type * as Elsewhere from './surroundings.web';

// In local builds, the simulated phone runs on a real one, and uses these functions of it.

export { secureTexts as secretTexts } from '../phone/secureTexts';

export const surroundings: typeof Elsewhere.surroundings = 'phone';

export const texts: typeof Elsewhere.texts = {
  get: (key) => Storage.getItemSync(key),
  set: (key, text) => Storage.setItemSync(key, text),
  delete: (key) => void Storage.removeItemSync(key),
  keys: () => Storage.getAllKeysSync(),
};

export const digestOf: typeof Elsewhere.digestOf = (text) =>
  digestStringAsync(CryptoDigestAlgorithm.SHA256, text);
