/*
 * Keeps secret records in a store of its own and can simulate a storage that fails. The four store
 * operations go through one check, which rejects them while isBroken is set.
 */
import { secureRecords } from '../../secureRecords';
import { defineModule } from '../defineModule';
import { secretTexts } from '../secretTexts';

const texts = secretTexts('phone-secure-storage');

export const secureStorage = defineModule('SecureStorage', {
  /** A store that fails: its hardware may be busy, or its key gone. */
  kept: { isBroken: false },
  calls: (module) =>
    secureRecords({
      get: (key) => whole(module.state, () => texts.get(key)),
      set: (key, text) => whole(module.state, () => texts.set(key, text)),
      delete: (key) => whole(module.state, () => texts.delete(key)),
      keys: () => whole(module.state, texts.keys),
    }),
  secrets: { set: [2] },
  reset: texts.clear,
});

/**
 * The answer is passed as a function so that a broken store isn't touched at all. The state is
 * read at each call, so the switch takes effect while the app runs.
 */
async function whole<Result>(
  { isBroken }: { isBroken: boolean },
  answer: () => Promise<Result>,
): Promise<Result> {
  if (isBroken) {
    throw new Error('The secure storage is out of order');
  }
  return answer();
}
