import { now } from '@/platform/chance';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { TimedAsyncStore, TimedStoreKeys } from '@/platform/storage/TimedAsyncStore';

const DAY = 86_400_000;

/**
 * Returns when the lock ends, in epoch milliseconds, or `undefined` if the app accepts PINs.
 *
 * None of the functions for the lock fails if the disk is broken. Otherwise, the last wrong PIN of
 * a visit would not count, or the right PIN would not let the user in.
 */
export async function readPinLock(): Promise<number | undefined> {
  const lock = await TimedAsyncStore.getItem(TimedStoreKeys.BlockMPIN).catch(() => undefined);
  return lock && lock.createdAt + lock.expirationTime;
}

/** Makes the app refuse every PIN for a day. Returns when that day ends. */
export async function lockPin(): Promise<number> {
  await TimedAsyncStore.setItem(TimedStoreKeys.BlockMPIN, true, DAY).catch(() => undefined);
  return now() + DAY;
}

export const liftPinLock = () =>
  keyValueStore.remove(TimedStoreKeys.BlockMPIN).catch(() => undefined);

/** Formats the time at which the lock ends, in the phone's language. */
export function formatMillisecondsToDate(time: number): string {
  const date = new Date(time);
  const clock = date.toLocaleTimeString(undefined, { hourCycle: 'h12', timeStyle: 'medium' });
  const isToday = date.getDate() === new Date(now()).getDate();
  return isToday ? clock : `${date.toLocaleDateString()} ${clock}`;
}
