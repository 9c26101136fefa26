import { nativeModule } from '@/native/nativeModule';
import type { Session } from '@/network/wire/Session';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { unawaited } from '@/platform/async/unawaited';
import { KEYCHAIN_SERVICES, SessionInKeychain } from '@/platform/constants/KEYCHAIN_SERVICES';
import { errorText } from '@/platform/json/errorText';
import { secureStore } from '@/platform/storage/secureStore';
import {
  retrieveSessionAsyncStorage,
  storeSessionAsyncStorage,
} from '@/platform/storage/sessionRecord';
import { isAndroid } from '@/platform/system/platform';
import { isReadableSession } from './isReadableSession';

const { SESSION_INFO_SERVICE, SESSION_INFO_USERNAME } = KEYCHAIN_SERVICES;

/** Keeps the session for the next launch. */
export async function storeSession(session: Session): Promise<void> {
  if (SessionInKeychain) {
    await secureStore
      .set(SESSION_INFO_SERVICE, SESSION_INFO_USERNAME, JSON.stringify(session))
      .catch((error: unknown) => reportFailure('RN_KEYCHAIN_WRITE_FAILURE', error));
    return;
  }
  if (isAndroid) {
    // The native side works with the session while the app is closed.
    unawaited(() => nativeModule('AuthModule').syncSession(session));
  }
  await storeSessionAsyncStorage(session);
}

/** The session of the last launch, if one is stored that can be used. */
export async function retrieveSession(): Promise<Session | null> {
  const session = await readStored();
  return isReadableSession(session) ? session : null;
}

async function readStored(): Promise<unknown> {
  if (!SessionInKeychain) {
    return retrieveSessionAsyncStorage();
  }
  try {
    const entry = await secureStore.get(SESSION_INFO_SERVICE);
    return entry ? JSON.parse(entry.secret) : null;
  } catch (error) {
    reportFailure('RN_KEYCHAIN_READ_FAILURE', error);
    return null;
  }
}

function reportFailure(
  eventName: 'RN_KEYCHAIN_WRITE_FAILURE' | 'RN_KEYCHAIN_READ_FAILURE',
  error: unknown,
): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.KEYCHAIN_EVENT,
      eventName: EVENT_TYPE[eventName],
      params: {
        keychainServiceName: SESSION_INFO_SERVICE,
        error: errorText(error),
        SessionInKeychain,
      },
    },
    ['Vurorov', 'Relic'],
  );
}
