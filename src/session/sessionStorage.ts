import { isPlainObject } from '@reduxjs/toolkit';
import { nativeModule } from '@/native/nativeModule';
import type { Session } from '@/network/wire/session';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, unawaited } from '@/platform/async';
import { errorText, parseOr } from '@/platform/json';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { KEYCHAIN_SERVICES, secureStore, SessionInKeychain } from '@/platform/storage/secureStore';
import {
  retrieveSessionAsyncStorage,
  storeSessionAsyncStorage,
} from '@/platform/storage/sessionRecord';
import { mirrorToUserDefaults } from '@/platform/storage/userDefaults';
import { isAndroid } from '@/platform/system/platform';

const { SESSION_INFO_SERVICE, SESSION_INFO_USERNAME } = KEYCHAIN_SERVICES;

/** Whether the stored session could not be read in this run of the app. */
let hasReadFailed = false;

/**
 * Stores the session for the next launch. If the stored session could not be read, the app and the
 * server believe that nobody is signed in. A signed-out session isn't stored then, because it would
 * sign the user out for good.
 */
export async function storeSession(session: Session): Promise<void> {
  if (hasReadFailed && !session.isLoggedIn) {
    return;
  }
  hasReadFailed = false;
  if (SessionInKeychain) {
    await secureStore
      .set(SESSION_INFO_SERVICE, SESSION_INFO_USERNAME, JSON.stringify(session))
      .catch((error: unknown) => reportFailure('RN_KEYCHAIN_WRITE_FAILURE', error));
    return;
  }
  if (isAndroid) {
    // Native code uses the session while the app is closed.
    unawaited(() => nativeModule('AuthModule').syncSession(session));
  }
  await storeSessionAsyncStorage(session);
}

/** Returns the session of the last launch, or null if there is none that can be used. */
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

interface FoundSession {
  session: Session | null;
  /** The copy that native code has stored, if it can be read. */
  nativeCopy: Session | null;
  /** Whether the stored session could not be read. */
  isUnread?: boolean;
}

let earlySearch: Promise<FoundSession> | undefined;

/**
 * Starts to read the session before the first drawing, since the app shows no pages until the
 * session is known. `hasForgotten` tells whether data of an earlier user had to be deleted first.
 * If so, the session is read again, because the first result may be that user's.
 */
export function beginToFindSession(hasForgotten: Promise<boolean>): void {
  const found = readSession();
  earlySearch = hasForgotten.then((isOutdated) => (isOutdated ? readSession() : found));
}

/** Returns the session of the last run. A session that can't be read counts as none. */
export async function findSession(): Promise<FoundSession> {
  const finding = earlySearch ?? readSession();
  earlySearch = undefined;
  const found = await finding;
  hasReadFailed = found.isUnread === true;
  return found;
}

async function readSession(): Promise<FoundSession> {
  const nativeCopy = isAndroid ? await readNativeCopy() : null;
  if (nativeCopy) {
    return { session: nativeCopy, nativeCopy };
  }
  try {
    return { session: await retrieveSession(), nativeCopy };
  } catch {
    return { session: null, nativeCopy, isUnread: true };
  }
}

async function readNativeCopy(): Promise<Session | null> {
  const text = await limitWait(nativeModule('AuthModule').getSession()).catch(() => null);
  const session = parseOr<unknown>(text, null);
  return isReadableSession(session) ? session : null;
}

/**
 * Whether a session can be used as it is. Without `isLoggedIn`, no start could tell whether
 * somebody is signed in. A token that isn't a text would make every call fail. A signed-out session
 * has no tokens.
 */
export function isReadableSession(value: unknown): value is Session {
  if (!isPlainObject(value)) {
    return false;
  }
  const { isLoggedIn, at, rt } = value as Record<keyof Session, unknown>;
  return typeof isLoggedIn === 'boolean' && [at, rt].every(isToken);
}

const isToken = (value: unknown) => value == null || typeof value === 'string';

/** Stores the server's mark on a mocked user for the next launch. */
export async function storeMockedUserState(marker: unknown): Promise<true> {
  await keyValueStore.set(AsyncStorageKey.MOCKED_USER, JSON.stringify(marker));
  await mirrorToUserDefaults(AsyncStorageKey.MOCKED_USER, Boolean(marker));
  return true;
}

/** The stored mark, or false if there is none. */
export async function retrieveMockedUserState(): Promise<unknown> {
  const text = await keyValueStore.get(AsyncStorageKey.MOCKED_USER);
  return text ? (JSON.parse(text) as unknown) : false;
}

function reportFailure(
  eventName: 'RN_KEYCHAIN_WRITE_FAILURE' | 'RN_KEYCHAIN_READ_FAILURE',
  error: unknown,
): void {
  reportEvent('KEYCHAIN_EVENT', EVENT_TYPE[eventName], ['Vurorov', 'Relic'], {
    keychainServiceName: SESSION_INFO_SERVICE,
    error: errorText(error),
    SessionInKeychain,
  });
}
