import { limitWait } from '@/platform/async/limitWait';
import { parseOr } from '@/platform/json/parseOr';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { allSteps, type CleanUpStep } from './cleanUpSteps';

const { UNFINISHED_CLEANUP } = AsyncStorageKey;

/** Held here too: the store may be what failed. */
let held: readonly CleanUpStep[] = [];

/** The steps of a clean-up that still have to be done, also after a restart. */
export const unfinishedSteps = {
  async read(): Promise<readonly CleanUpStep[]> {
    const text = await limitWait(keyValueStore.get(UNFINISHED_CLEANUP)).catch(() => null);
    const noted = [...held, ...parseOr<CleanUpStep[]>(text, [])];
    return allSteps.filter((step) => noted.includes(step));
  },
  note: write,
  strikeOff: (done: CleanUpStep) => write(held.filter((step) => step !== done)),
  keepOnly: (steps: readonly CleanUpStep[]) => write(held.filter((step) => steps.includes(step))),
};

async function write(steps: readonly CleanUpStep[]): Promise<void> {
  held = steps;
  const written =
    steps.length > 0
      ? keyValueStore.set(UNFINISHED_CLEANUP, JSON.stringify(steps))
      : keyValueStore.remove(UNFINISHED_CLEANUP);
  await limitWait(written).catch(() => undefined);
}
