import { now } from '@/platform/chance/chance';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { TimedStoreKeys } from '@/platform/storage/TimedStoreKeys';
import { formatMillisecondsToDate } from './formatMillisecondsToDate';
import { MPINValidationErrors } from './MPINValidationErrors';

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

export function lockText(unlocksAt: number): string {
  const { TOO_MANY_INCORRECT_ATTEMPTS } = MPINValidationErrors;
  return `${TOO_MANY_INCORRECT_ATTEMPTS} ${formatMillisecondsToDate(unlocksAt)}`;
}
