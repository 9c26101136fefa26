import { secureRecords } from '@/native/secureRecords';
import { defineModule } from '../defineModule';
import { files, mimeOf } from '../pictures';
import { secretTexts } from '../surroundings';

const secureTexts = secretTexts('phone-secure-storage');

export const secureStorage = defineModule('SecureStorage', {
  /** If this is true, all calls fail, as on a phone whose hardware is busy or has lost its key. */
  kept: { isBroken: false },
  calls: (module) =>
    secureRecords({
      get: (key) => answerUnlessBroken(module.state, () => secureTexts.get(key)),
      set: (key, text) => answerUnlessBroken(module.state, () => secureTexts.set(key, text)),
      delete: (key) => answerUnlessBroken(module.state, () => secureTexts.delete(key)),
      keys: () => answerUnlessBroken(module.state, secureTexts.keys),
    }),
  secrets: { set: [2] },
  reset: secureTexts.clear,
});

async function answerUnlessBroken<Result>(
  { isBroken }: { isBroken: boolean },
  answer: () => Promise<Result>,
): Promise<Result> {
  if (isBroken) {
    throw new Error('The secure storage is out of order');
  }
  return answer();
}

const encryptedTexts = secretTexts('phone-encrypted-storage');

export const encryptedStorage = defineModule('EncryptedStorage', {
  calls: () => ({
    setItem: (key, text) => encryptedTexts.set(key, text).then(() => true),
    getItem: encryptedTexts.get,
    removeItem: (key) => encryptedTexts.delete(key).then(() => true),
    clear: () => encryptedTexts.clear().then(() => true),
  }),
  secrets: { setItem: [1] },
  reset: encryptedTexts.clear,
});

const SESSION = 'session';
const sessionTexts = secretTexts('phone-auth-module');

export const authModule = defineModule('AuthModule', {
  kept: { isUpiAliasEnabled: false },
  calls: (module) => ({
    getSession: () => sessionTexts.get(SESSION),
    syncSession: (session) => sessionTexts.set(SESSION, JSON.stringify(session)),
    setUpiAlias: async (isUpiAliasEnabled) => module.change({ isUpiAliasEnabled }),
  }),
  secrets: { syncSession: [0] },
  reset: sessionTexts.clear,
});

export const userDefaultsModule = defineModule('UserDefaultsModule', {
  kept: { values: {} as Partial<Record<string, string | boolean>> },
  calls: (module) => {
    const set = async (value: string | boolean | undefined, key: string) =>
      module.change({ values: { ...module.state.values, [key]: value } });
    const get = (key: string) => module.state.values[key];
    return {
      setBool: set,
      setString: set,
      getBool: async (key) => (typeof get(key) === 'boolean' ? get(key) === true : null),
      getString: async (key) => get(key)?.toString() ?? null,
      removeValue: async (key) => set(undefined, key),
    };
  },
});

export const cacheFolder = defineModule('CacheFolder', {
  calls: () => ({
    writeFile: async (name, content) => {
      const address = `file:///cache/${name}`;
      await files.set(address, `data:${mimeOf(name)};base64,${content}`);
      return address;
    },
  }),
  // The content is long, and some files are private. For example, the user's payment code tells who
  // they are.
  secrets: { writeFile: [1] },
  reset: files.clear,
});
