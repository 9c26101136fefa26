import { createAction, createAsyncThunk } from '@reduxjs/toolkit';
import type { AppEntryRequestContext, Session } from '@/network/wire/session';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { currentState, dispatch, whenInState } from '@/platform/storeRef';
import { makeUpcall, startUpcall } from '@/platform/upcalls/makeUpcall';
import { findSession, isReadableSession, retrieveSession, storeSession } from './sessionStorage';

/** The present session, or `undefined` until it has been fetched at launch. */
export function getSession(): Session | undefined {
  return currentState()?.Auth.SESSION;
}

/** Returns a text that is different for each user, and for an app without a user. */
export const userOf = (session?: Session): string =>
  session?.isLoggedIn ? `user ${session.accountId}` : 'nobody';

/** The server's mark on a mocked user, if any. */
export function isMockedUser(): unknown {
  return currentState()?.Auth.isMockedUser;
}

/** The present session, or else the stored one of the last launch. */
export async function fetchStateORStoreSession(): Promise<Session | null> {
  return getSession() ?? retrieveSession();
}

/** The session while nobody is signed in. */
export const signedOutSession: Session = {
  isLoggedIn: false,
  isUPISessionActive: false,
  orbanaFirstUser: false,
  twoFa: false,
  ts: 0,
};

/** Finds the session that the last run of the app has stored. */
export const fetchSession = createAsyncThunk('Auth/fetchSession', async () => {
  report('SESSION_FETCH_START', { msg: 'Session Fetch started' });
  const { session: found, nativeCopy } = await findSession();
  report('SESSION_FETCH_COMPLETE', {
    msg: 'Session Fetch complete',
    isLoggedIn: found?.isLoggedIn,
    isUPISessionActive: found?.isUPISessionActive,
    session: JSON.stringify(withoutTokens(found)),
    retrieveSessionNeeded: !nativeCopy,
    nativeSessionPayload: nativeCopy && JSON.stringify(withoutTokens(nativeCopy)),
  });
  return found ?? signedOutSession;
});

/** Replaces the session, and stores the new one for the next launch. */
export const updateSession = createAsyncThunk('Auth/storeSession', (session: Session) => {
  unawaited(() => storeSession(session));
  return session;
});

/** The last replacement of the session, which may still be under way. */
let replacement: Promise<void> | undefined;

/**
 * Waits while one user is being replaced by another. A call that is sent during that time would be
 * made for the user who leaves, and its answer stored for the next one.
 */
export async function whenUserIsKnown(): Promise<void> {
  await replacement?.catch(() => undefined);
}

/**
 * Replaces the session with a complete one from the server. A session that can't be read is
 * ignored. The data of another user is deleted before the new session is stored, because the app
 * may be killed between the two steps.
 */
export async function replaceSession(given: unknown): Promise<void> {
  if (isReadableSession(given)) {
    replacement = switchTo(given);
    await replacement;
  }
}

async function switchTo(given: Session): Promise<void> {
  const current = getSession();
  const isSameUser = current?.isLoggedIn && current.accountId === given.accountId;
  if (given.isLoggedIn && !isSameUser) {
    await makeUpcall('prepareForUser', given.accountId);
  }
  await dispatch(updateSession(given));
}

/** The user has left. Each slice with data about them then deletes it. */
export const userSignedOut = createAction('Auth/userSignedOut');

/**
 * Returns a function that tells whether the user has left since this call. Work that was begun for
 * one user must not affect the next one.
 */
export function watchForReset(): () => boolean {
  const departures = () => currentState()?.Auth.departures;
  const before = departures();
  return () => departures() !== before;
}

/**
 * Returns a value that stays the same from a login to the end of that session. Each login has
 * another value, even of the same person.
 */
export const presentUser = () =>
  getSession()?.isLoggedIn ? currentState()?.Auth.userChanges : 'NOBODY';

/** Whether the page that asks for the app PIN is open. No other page may take its place. */
export const isPinAsked = (): boolean =>
  currentState()?.Auth.authenticationState === 'ROUTED_TO_MPIN';

/**
 * Whether the app has been entered by another address since this entry. The addresses are compared,
 * because a launch reports its entry twice.
 */
export function isEntryOutdated(entry: AppEntryRequestContext | undefined): boolean {
  const { newestEntryUrl, isBranchDeepLink } = currentState()?.Auth ?? {};
  return (
    entry !== undefined &&
    entry.appEntryRequestType !== 'BRANCH_DEEPLINK_NO_LPA' &&
    newestEntryUrl !== undefined &&
    ![newestEntryUrl, isBranchDeepLink].includes(entry.entryRequestURL)
  );
}

/**
 * Opens something outside of the app's own pages, such as the support chat. If a payment has
 * postponed the check of the user, the user has to unlock the app first.
 */
export function whenUnlocked<Result>(open: () => Result): Result | undefined {
  if (currentState()?.Auth.authenticationState !== 'POSTPONED') {
    return open();
  }
  const hasUserLeft = watchForReset();
  const end = whenInState(({ Auth }) =>
    hasUserLeft() ? 'LEFT' : Auth.authenticationState === 'AUTHENTICATED' ? 'UNLOCKED' : undefined,
  );
  void end.then((reached) => reached === 'UNLOCKED' && open());
  startUpcall('authenticateUser');
  return undefined;
}

/**
 * Returns a function that tells whether a late answer may still open a page. It may not if the user
 * has left since this call, or while the app asks for its PIN.
 */
export function watchAccess(): () => boolean {
  const hasUserLeft = watchForReset();
  return () => !hasUserLeft() && !isPinAsked();
}

/** The session without its tokens, which no event may contain. */
export function withoutTokens(session: Session | null | undefined) {
  if (!session) {
    return session;
  }
  const { at: _at, rt: _rt, ...rest } = session;
  return rest;
}

function report(
  eventName: 'SESSION_FETCH_START' | 'SESSION_FETCH_COMPLETE',
  params: Record<string, unknown>,
): void {
  reportEvent('USER_SESSION_EVENT', EVENT_TYPE[eventName], ['Relic'], params);
}
