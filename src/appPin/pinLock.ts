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

export function lockText(unlocksAt: number): string {
  const { TOO_MANY_INCORRECT_ATTEMPTS } = MPINValidationErrors;
  return `${TOO_MANY_INCORRECT_ATTEMPTS} ${formatMillisecondsToDate(unlocksAt)}`;
}

/** The texts under the dots. */
export const MPINValidationErrors = {
  INCORRECT_PIN: 'Incorrect App PIN',
  TOO_MANY_ATTEMPTS: 'All Attempts Exhausted, retry later',
  NO_INTERNET: 'No Internet Connection',
  DUPLICATE_PIN: "New App PIN can't be same as Old App PIN",
  /** The time of the unlocking follows. */
  TOO_MANY_INCORRECT_ATTEMPTS: 'Too many incorrect login attempts, try again after',
  NOT_STORED: 'Your App PIN could not be saved, please try again',
} as const;

/** When the app PIN can be entered again, in the words of the phone's language. */
function formatMillisecondsToDate(time: number): string {
  const date = new Date(time);
  const clock = date.toLocaleTimeString(undefined, { hourCycle: 'h12', timeStyle: 'medium' });
  return date.getDate() === new Date(now()).getDate()
    ? clock
    : `${date.toLocaleDateString()} ${clock}`;
}
