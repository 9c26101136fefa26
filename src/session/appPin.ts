import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, NoAnswer, unawaited } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { sameText } from '@/platform/text/sameText';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;

/**
 * Finds out whether the user has set an app PIN. "unreadable" must not be taken for "none": anybody
 * who holds the phone could then set a new PIN.
 */
export async function findAppPin(): Promise<'present' | 'none' | 'unreadable'> {
  try {
    const entry = await limitWait(secureStore.get(MPINPermanentStore));
    const isPresent = entry?.username === MPINPermanentStore && Boolean(entry.secret);
    rememberAppPin(isPresent);
    return isPresent ? 'present' : 'none';
  } catch {
    reportFailure('RN_KEYCHAIN_READ_FAILURE', MPINPermanentStore);
    return 'unreadable';
  }
}

/** How long the home page waits for the secure store, in milliseconds. */
const LONGEST_WAIT_MS = 1_000;

/**
 * Whether the user has an app PIN. This is for users who don't have to set one. If the secure store
 * doesn't answer, its last answer counts: an existing PIN still locks the app, and nobody is asked
 * for a PIN that they never had.
 */
export async function hasAppPin(): Promise<boolean> {
  const found = await limitWait(findAppPin(), LONGEST_WAIT_MS).catch(() => 'unreadable');
  if (found !== 'unreadable') {
    return found === 'present';
  }
  const note = limitWait(keyValueStore.get(AsyncStorageKey.HAS_APP_PIN), LONGEST_WAIT_MS);
  // If no store can be read at all, the app stays locked.
  return (await note.catch(() => 'unknown')) !== null;
}

function rememberAppPin(isPresent: boolean): void {
  const { HAS_APP_PIN } = AsyncStorageKey;
  unawaited(() =>
    isPresent ? keyValueStore.set(HAS_APP_PIN, 'true') : keyValueStore.remove(HAS_APP_PIN),
  );
}

/** Stores a PIN, and returns whether that has succeeded. */
export async function savePINToKeychain(pin: string, service: string): Promise<boolean> {
  try {
    await limitWait(secureStore.set(service, service, pin));
    if (service === MPINPermanentStore) {
      rememberAppPin(true);
    }
    return true;
  } catch {
    reportFailure('RN_KEYCHAIN_WRITE_FAILURE', service);
    return false;
  }
}

/**
 * Returns whether this is the stored PIN. If the stored PIN can't be read, the answer is false. If
 * the store doesn't answer at all, the call fails: that says nothing about the PIN, and must not
 * cost the user an attempt.
 */
export async function validateKeychainPIN(pin: string, service: string): Promise<boolean> {
  try {
    return (await limitWait(secureStore.get(service)))?.secret === pin;
  } catch (error) {
    reportFailure('RN_KEYCHAIN_READ_FAILURE', service);
    if (error instanceof NoAnswer) {
      throw error;
    }
    return false;
  }
}

/** The pages on which the app PIN is set, entered and changed. */
export const MPINPageTypes = sameText(
  'SetMPINPage',
  'EnterMPINPage',
  'ConfirmMPINPage',
  'OldMPINPage',
  'ResetMPINPage',
);
export type MPINPageTypes = keyof typeof MPINPageTypes;

function reportFailure(
  eventName: 'RN_KEYCHAIN_READ_FAILURE' | 'RN_KEYCHAIN_WRITE_FAILURE',
  keychainServiceName: string,
): void {
  reportEvent('KEYCHAIN_EVENT', EVENT_TYPE[eventName], ['Vurorov', 'Relic'], {
    keychainServiceName,
  });
}
