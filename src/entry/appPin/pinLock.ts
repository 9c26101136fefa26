import { now } from '@/platform/chance';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { TimedAsyncStore, TimedStoreKeys } from '@/platform/storage/TimedAsyncStore';

const DAY = 86_400_000;

/**
 * When the app takes PINs again, in epoch milliseconds; nothing while it does. Like the other two it
 * never fails: a broken disk must neither free a visit of its last attempt nor shut the user out.
 */
export async function readPinLock(): Promise<number | undefined> {
  const lock = await TimedAsyncStore.getItem(TimedStoreKeys.BlockMPIN).catch(() => undefined);
  return lock && lock.createdAt + lock.expirationTime;
}

/** Takes no PIN for a day. Answers when that ends. */
export async function lockPin(): Promise<number> {
  await TimedAsyncStore.setItem(TimedStoreKeys.BlockMPIN, true, DAY).catch(() => undefined);
  return now() + DAY;
}

export const liftPinLock = () =>
  keyValueStore.remove(TimedStoreKeys.BlockMPIN).catch(() => undefined);

/** When the lock ends, in the words of the phone's language. */
export function formatMillisecondsToDate(time: number): string {
  const date = new Date(time);
  const clock = date.toLocaleTimeString(undefined, { hourCycle: 'h12', timeStyle: 'medium' });
  const isToday = date.getDate() === new Date(now()).getDate();
  return isToday ? clock : `${date.toLocaleDateString()} ${clock}`;
}
