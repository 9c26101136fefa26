import { clearStorage } from './clearStorage.web';
import { keyValueStore } from './keyValueStore';

test("clearing in the browser spares the simulated phone's own state", async () => {
  await keyValueStore.set('SESSION', 'x');
  await keyValueStore.set('phone/Permissions', 'x');
  await clearStorage();
  expect(await keyValueStore.get('SESSION')).toBeNull();
  expect(await keyValueStore.get('phone/Permissions')).toBe('x');
});
