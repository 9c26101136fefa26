import AsyncStorage from '@react-native-async-storage/async-storage';
import { keyValueStore } from './keyValueStore';
import { storedKeys } from './storedKeys.web';

beforeEach(async () => {
  await keyValueStore.set('SESSION', 'x');
  await keyValueStore.set('UNFINISHED_CLEANUP', '["VALUES"]');
  await keyValueStore.set('STARTING_MESSAGE', 'id');
});

test('clearAll keeps the list of unfinished clean-up steps and the message that started the app', async () => {
  await keyValueStore.clearAll();
  expect(await keyValueStore.get('SESSION')).toBeNull();
  expect(await keyValueStore.get('UNFINISHED_CLEANUP')).toBe('["VALUES"]');
  expect(await keyValueStore.get('STARTING_MESSAGE')).toBe('id');
});

test('the keys of the simulated phone are not among the keys of the app', async () => {
  await keyValueStore.set('phone/Permissions', 'x');
  const keys = await storedKeys();
  expect(keys.includes('SESSION')).toBe(true);
  expect(keys.includes('phone/Permissions')).toBe(false);
});

test('a read that gets no answer fails after a while', async () => {
  jest.useFakeTimers();
  jest.spyOn(AsyncStorage, 'getItem').mockReturnValueOnce(new Promise(() => undefined));
  const failure = expect(keyValueStore.get('SESSION')).rejects.toThrow('No answer');
  await jest.advanceTimersByTimeAsync(5000);
  await failure;
  jest.useRealTimers();
});
