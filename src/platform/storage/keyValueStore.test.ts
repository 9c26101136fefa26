import AsyncStorage from '@react-native-async-storage/async-storage';
import { keyValueStore } from './keyValueStore';
import { storedKeys } from './storedKeys.web';

beforeEach(async () => {
  await keyValueStore.set('SESSION', 'x');
  await keyValueStore.set('UNFINISHED_CLEANUP', '["VALUES"]');
  await keyValueStore.set('STARTING_MESSAGE', 'id');
});

test('clearing all spares what a clean-up still has to do, and which message has started the app', async () => {
  await keyValueStore.clearAll();
  expect(await keyValueStore.get('SESSION')).toBeNull();
  expect(await keyValueStore.get('UNFINISHED_CLEANUP')).toBe('["VALUES"]');
  expect(await keyValueStore.get('STARTING_MESSAGE')).toBe('id');
});

test('the app doesn’t know the keys of the simulated phone', async () => {
  await keyValueStore.set('phone/Permissions', 'x');
  const keys = await storedKeys();
  expect(keys.includes('SESSION')).toBe(true);
  expect(keys.includes('phone/Permissions')).toBe(false);
});

test('a read that gets no answer fails, so that what waits for it goes on', async () => {
  jest.useFakeTimers();
  jest.spyOn(AsyncStorage, 'getItem').mockReturnValueOnce(new Promise(() => undefined));
  const failure = expect(keyValueStore.get('SESSION')).rejects.toThrow('No answer');
  await jest.advanceTimersByTimeAsync(5000);
  await failure;
  jest.useRealTimers();
});
