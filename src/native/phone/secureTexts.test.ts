/*
 * Runs the store of texts against a map in memory, to check its index under simultaneous changes
 * and the form of the keys that reach the credential store.
 */
import { secureTexts } from './secureTexts';

const mockStore = new Map<string, string>();

jest.mock('expo-secure-store', () => ({
  getItemAsync: async (key: string) => mockStore.get(key) ?? null,
  setItemAsync: async (key: string, text: string) => void mockStore.set(key, text),
  deleteItemAsync: async (key: string) => void mockStore.delete(key),
}));

test('the store lists all keys that were stored at the same time, but not the deleted ones', async () => {
  const texts = secureTexts('service');
  await Promise.all([texts.set('upi key', 'a'), texts.set('index', 'b'), texts.set('c', 'c')]);
  await texts.delete('c');
  expect(await texts.keys()).toEqual(['upi key', 'index']);
  expect(await texts.get('upi key')).toBe('a');
  // The space in "upi key" has to be escaped: the map holds that text as `text.upi_32_key`.
  expect([...mockStore.keys()].every((key) => /^[\w.-]+$/.test(key))).toBe(true);
  await texts.clear();
  expect(await texts.keys()).toEqual([]);
  // The index record itself stays, with an empty list.
  expect([...mockStore.keys()]).toEqual(['index']);
});
