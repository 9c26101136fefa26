/*
 * Keeps booleans and strings in one table, so a key holds one value, whichever setter wrote it.
 */
import { defineModule } from '../defineModule';

export const userDefaultsModule = defineModule('UserDefaultsModule', {
  kept: { values: {} as Partial<Record<string, string | boolean>> },
  calls: (module) => {
    const set = async (value: string | boolean | undefined, key: string) =>
      module.change({ values: { ...module.state.values, [key]: value } });
    const get = (key: string) => module.state.values[key];
    return {
      setBool: set,
      setString: set,
      // A stored string gives null here, whereas getString turns a stored true into 'true'.
      getBool: async (key) => (typeof get(key) === 'boolean' ? get(key) === true : null),
      getString: async (key) => get(key)?.toString() ?? null,
      // The key stays with the value undefined, which both getters answer with null.
      removeValue: async (key) => set(undefined, key),
    };
  },
});
