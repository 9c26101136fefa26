import { isPlainObject } from '@reduxjs/toolkit';
import { nativeModule } from '@/native/nativeModule';
import type { Session } from '@/network/wire/session';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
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

/** The store has failed or stayed silent when this run asked it for the session. */
let isStoredUnread = false;

/**
 * Keeps the session for the next launch. Without having read the stored one, the app and the server
 * take its user for nobody: what they say of nobody must not sign the user out for good.
 */
export async function storeSession(session: Session): Promise<void> {
  if (isStoredUnread && !session.isLoggedIn) {
    return;
  }
  isStoredUnread = false;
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

interface FoundSession {
  session: Session | null;
  /** The native side's copy, where that could be had and read. */
  mirrored: Session | null;
  isUnread?: boolean;
}

let begun: Promise<FoundSession> | undefined;

/**
 * Begins before the first drawing, which shows nobody's pages until the session is known.
 * `hasForgotten` tells whether a user had to be forgotten first; what was read meanwhile may be theirs.
 */
export function beginToFindSession(hasForgotten: Promise<boolean>): void {
  const found = readSession();
  begun = hasForgotten.then((isOutdated) => (isOutdated ? readSession() : found));
}

/** The session of the last run; one that can't be read is none. */
export async function findSession(): Promise<FoundSession> {
  const finding = begun ?? readSession();
  begun = undefined;
  const found = await finding;
  isStoredUnread = found.isUnread === true;
  return found;
}

async function readSession(): Promise<FoundSession> {
  const mirrored = isAndroid ? await readMirror() : null;
  if (mirrored) {
    return { session: mirrored, mirrored };
  }
  try {
    return { session: await retrieveSession(), mirrored };
  } catch {
    return { session: null, mirrored, isUnread: true };
  }
}

async function readMirror(): Promise<Session | null> {
  const text = await limitWait(nativeModule('AuthModule').getSession()).catch(() => null);
  const session = parseOr<unknown>(text, null);
  return isReadableSession(session) ? session : null;
}

/**
 * Whether a session may be kept as it is. Without its flag no start would know whether anybody is
 * signed in, and a token of another kind would fail every call. Who is signed out has no tokens.
 */
export function isReadableSession(value: unknown): value is Session {
  if (!isPlainObject(value)) {
    return false;
  }
  const { isLoggedIn, at, rt } = value as Record<keyof Session, unknown>;
  return typeof isLoggedIn === 'boolean' && [at, rt].every(isToken);
}

const isToken = (value: unknown) => value == null || typeof value === 'string';

/** Keeps the server's mark on a mocked user for the next launch. */
export async function storeMockedUserState(marker: unknown): Promise<true> {
  await keyValueStore.set(AsyncStorageKey.MOCKED_USER, JSON.stringify(marker));
  await mirrorToUserDefaults(AsyncStorageKey.MOCKED_USER, Boolean(marker));
  return true;
}

/** The stored mark, or false when there is none. */
export async function retrieveMockedUserState(): Promise<unknown> {
  const text = await keyValueStore.get(AsyncStorageKey.MOCKED_USER);
  return text ? (JSON.parse(text) as unknown) : false;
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
