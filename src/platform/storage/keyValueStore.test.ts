import { keyValueStore } from './keyValueStore';
import { storedKeys } from './storedKeys.web';

beforeEach(async () => {
  await keyValueStore.set('SESSION', 'x');
  await keyValueStore.set('UNFINISHED_CLEANUP', '["VALUES"]');
});

test('clearing all spares the note of what a clean-up still has to do', async () => {
  await keyValueStore.clearAll();
  expect(await keyValueStore.get('SESSION')).toBeNull();
  expect(await keyValueStore.get('UNFINISHED_CLEANUP')).toBe('["VALUES"]');
});

test('the app doesn’t know the keys of the simulated phone', async () => {
  await keyValueStore.set('phone/Permissions', 'x');
  const keys = await storedKeys();
  expect(keys.includes('SESSION')).toBe(true);
  expect(keys.includes('phone/Permissions')).toBe(false);
});
