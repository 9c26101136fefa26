import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { KEYCHAIN_SERVICES, secureStore } from '@/platform/storage/secureStore';
import { sameText } from '@/platform/text/sameText';

const { MPINPermanentStore } = KEYCHAIN_SERVICES;

/**
 * Whether the user has set an app PIN. A store that can't be read is no proof that there is none:
 * who holds the phone must not be offered to set a new one then.
 */
export async function findAppPin(): Promise<'present' | 'none' | 'unreadable'> {
  try {
    const entry = await secureStore.get(MPINPermanentStore);
    return entry?.username === MPINPermanentStore && entry.secret ? 'present' : 'none';
  } catch {
    reportFailure('RN_KEYCHAIN_READ_FAILURE', MPINPermanentStore);
    return 'unreadable';
  }
}

/** Answers whether the PIN is stored: one that could not be written is no PIN. */
export async function savePINToKeychain(pin: string, service: string): Promise<boolean> {
  try {
    await secureStore.set(service, service, pin);
    return true;
  } catch {
    reportFailure('RN_KEYCHAIN_WRITE_FAILURE', service);
    return false;
  }
}

/** One that can't be read counts as another. */
export async function validateKeychainPIN(pin: string, service: string): Promise<boolean> {
  try {
    return (await secureStore.get(service))?.secret === pin;
  } catch {
    reportFailure('RN_KEYCHAIN_READ_FAILURE', service);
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
