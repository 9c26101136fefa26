import { setChance } from '@/platform/chance';
import { keyValueStore } from './keyValueStore';
import { TimedAsyncStore } from './TimedAsyncStore';

const DAY = 86_400_000;

test('an item can be read until it expires, and the next read deletes it', async () => {
  let time = 1000;
  const restore = setChance({ now: () => time });
  await TimedAsyncStore.setItem('blockMPIN', true, DAY);
  const item = { key: 'blockMPIN', data: true, expirationTime: DAY, createdAt: 1000 };

  time = 1000 + DAY - 1;
  expect(await TimedAsyncStore.getItem('blockMPIN')).toEqual(item);
  time = 1000 + DAY;
  expect(await TimedAsyncStore.getItem('blockMPIN')).toBeUndefined();
  expect(await keyValueStore.get('blockMPIN')).toBeNull();
  restore();
});

test.each([
  ['{', 1],
  ['[]', 0],
])('a stored value of another kind is ignored and kept: %s', async (text, complaints) => {
  const complain = jest.spyOn(console, 'error').mockImplementation();
  await keyValueStore.set('permissions', text);
  expect(await TimedAsyncStore.getItem('permissions')).toBeUndefined();
  expect(await keyValueStore.get('permissions')).toBe(text);
  expect(complain).toHaveBeenCalledTimes(complaints);
  complain.mockRestore();
});
