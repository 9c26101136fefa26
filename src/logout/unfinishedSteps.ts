import { parseOr } from '@/platform/json/parseOr';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';

/** Held here too: the store may be what failed. */
let held: readonly string[] = [];

/** Names of the clean-up's steps that still have to be done, also after a restart. */
export const unfinishedSteps = {
  async read(): Promise<readonly string[]> {
    const text = await keyValueStore.get(AsyncStorageKey.UNFINISHED_CLEANUP).catch(() => null);
    return [...new Set([...held, ...parseOr<string[]>(text, [])])];
  },
  async write(names: readonly string[]): Promise<void> {
    held = names;
    const { UNFINISHED_CLEANUP } = AsyncStorageKey;
    const written =
      names.length > 0
        ? keyValueStore.set(UNFINISHED_CLEANUP, JSON.stringify(names))
        : keyValueStore.remove(UNFINISHED_CLEANUP);
    await written.catch(() => undefined);
  },
};
