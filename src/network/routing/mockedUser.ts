import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { mirrorToUserDefaults } from '@/platform/storage/userDefaults';

/** Keeps the server's mark on a mocked user for the next launch. */
export async function storeMockedUserState(marker: unknown): Promise<true> {
  await keyValueStore.set(AsyncStorageKey.MOCKED_USER, JSON.stringify(marker));
  await mirrorToUserDefaults(AsyncStorageKey.MOCKED_USER, Boolean(marker));
  return true;
}

/** The stored mark, or false when there is none. */
export async function retrieveMockedUserState(): Promise<unknown> {
  const text = await keyValueStore.get(AsyncStorageKey.MOCKED_USER);
  return text ? (JSON.parse(text) as unknown) : false;
}
