import { limitWait } from '@/platform/async';
import { whenInState, whenRestored } from '@/platform/storeRef';

/** In milliseconds. Whoever still doesn't know by then goes on without. */
const LONGEST_WAIT = 1000;

let reading: Promise<unknown> | undefined;

/**
 * Ends when the payees of earlier runs have been read back, and the settings that say how many of
 * them count. Both happens once, in the background of a start.
 */
export function whenPayeesAreKnown(): Promise<unknown> {
  reading ??= Promise.allSettled([
    limitWait(whenRestored('RecentPayees'), LONGEST_WAIT),
    limitWait(whenInState(hasSettings), LONGEST_WAIT),
  ]);
  return reading;
}

const hasSettings = ({ RemoteConfig }: { RemoteConfig: { configStore: object } }) =>
  Object.keys(RemoteConfig.configStore).length > 0 || undefined;
