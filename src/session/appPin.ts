import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, NoAnswer, unawaited } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { sameText } from '@/platform/text/sameText';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;

/**
 * Whether the user has set an app PIN. A store that can't be read is no proof that there is none:
 * who holds the phone must not be offered to set a new one then.
 */
export async function findAppPin(): Promise<'present' | 'none' | 'unreadable'> {
  try {
    const entry = await limitWait(secureStore.get(MPINPermanentStore));
    const isPresent = entry?.username === MPINPermanentStore && Boolean(entry.secret);
    noteAppPin(isPresent);
    return isPresent ? 'present' : 'none';
  } catch {
    reportFailure('RN_KEYCHAIN_READ_FAILURE', MPINPermanentStore);
    return 'unreadable';
  }
}

/** Home waits no longer than this for the secure store. */
const PATIENCE = 1_000;

/**
 * Whether the user has an app PIN, for those who need none. While the secure store gives no answer,
 * the note of its last one decides: a PIN still locks the app then, and nobody is asked for a PIN
 * that they never had.
 */
export async function hasAppPin(): Promise<boolean> {
  const found = await limitWait(findAppPin(), PATIENCE).catch(() => 'unreadable');
  if (found !== 'unreadable') {
    return found === 'present';
  }
  const note = limitWait(keyValueStore.get(AsyncStorageKey.HAS_APP_PIN), PATIENCE);
  // Where no store can be read at all, the app stays locked.
  return (await note.catch(() => 'unknown')) !== null;
}

function noteAppPin(isPresent: boolean): void {
  const { HAS_APP_PIN } = AsyncStorageKey;
  unawaited(() =>
    isPresent ? keyValueStore.set(HAS_APP_PIN, 'true') : keyValueStore.remove(HAS_APP_PIN),
  );
}

/** Answers whether the PIN is stored: one that could not be written is no PIN. */
export async function savePINToKeychain(pin: string, service: string): Promise<boolean> {
  try {
    await limitWait(secureStore.set(service, service, pin));
    if (service === MPINPermanentStore) {
      noteAppPin(true);
    }
    return true;
  } catch {
    reportFailure('RN_KEYCHAIN_WRITE_FAILURE', service);
    return false;
  }
}

/**
 * A PIN that can't be read counts as another one. A store that stays silent fails the call: it says
 * nothing of the PIN, and must not cost the user an attempt.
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
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.KEYCHAIN_EVENT,
      eventName: EVENT_TYPE[eventName],
      params: { keychainServiceName },
    },
    ['Vurorov', 'Relic'],
  );
}
