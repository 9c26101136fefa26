import { createAction, createAsyncThunk } from '@reduxjs/toolkit';
import type { AppEntryRequestContext, Session } from '@/network/wire/session';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { currentState, dispatch, whenInState } from '@/platform/storeRef';
import { makeUpcall, startUpcall } from '@/platform/upcalls/makeUpcall';
import { findSession, isReadableSession, retrieveSession, storeSession } from './sessionStorage';

/** The session in force; none until it has been fetched at launch. */
export function getSession(): Session | undefined {
  return currentState()?.Auth.SESSION;
}

/** Tells apart who uses the app: every user from each other, and from nobody. */
export const userOf = (session?: Session): string =>
  session?.isLoggedIn ? `user ${session.accountId}` : 'nobody';

/** The server's mark on a mocked user, if any. */
export function isMockedUser(): unknown {
  return currentState()?.Auth.isMockedUser;
}

/** The session in force, else the one of the last launch. */
export async function fetchStateORStoreSession(): Promise<Session | null> {
  return getSession() ?? retrieveSession();
}

/** The session of somebody whom the app doesn't know yet. */
export const signedOutSession: Session = {
  isLoggedIn: false,
  isUPISessionActive: false,
  orbanaFirstUser: false,
  twoFa: false,
  ts: 0,
};

/** Whose app this is, from what the last run left behind. */
export const fetchSession = createAsyncThunk('Auth/fetchSession', async () => {
  report('SESSION_FETCH_START', { msg: 'Session Fetch started' });
  const { session: found, mirrored } = await findSession();
  report('SESSION_FETCH_COMPLETE', {
    msg: 'Session Fetch complete',
    isLoggedIn: found?.isLoggedIn,
    isUPISessionActive: found?.isUPISessionActive,
    session: JSON.stringify(withoutTokens(found)),
    retrieveSessionNeeded: !mirrored,
    nativeSessionPayload: mirrored && JSON.stringify(withoutTokens(mirrored)),
  });
  return found ?? signedOutSession;
});

/** Holds a new session, and keeps it for the next launch. */
export const updateSession = createAsyncThunk('Auth/storeSession', (session: Session) => {
  unawaited(() => storeSession(session));
  return session;
});

/**
 * Whether a call with this access token was made in the session that is in force now. Without a token
 * it was made by nobody.
 */
export function isTokenOfSession(token: string | null | undefined): boolean {
  const tokens = currentState()?.Auth.accessTokens ?? [];
  return token ? tokens.includes(token) : tokens.length === 0;
}

let replacement: Promise<void> | undefined;

/**
 * Ends once no other user is about to take over. A call that went out before would be made by the one
 * who leaves, and its answer would be kept for the next one.
 */
export async function whenUserIsKnown(): Promise<void> {
  await replacement?.catch(() => undefined);
}

/**
 * Puts a session in force that the server gave whole; one that can't be read changes nothing. The
 * data of another user goes first: the app may be killed between the two.
 */
export async function replaceSession(given: unknown): Promise<void> {
  if (isReadableSession(given)) {
    replacement = putInForce(given);
    await replacement;
  }
}

async function putInForce(given: Session): Promise<void> {
  const inForce = getSession();
  const isSameUser = inForce?.isLoggedIn && inForce.accountId === given.accountId;
  if (given.isLoggedIn && !isSameUser) {
    await makeUpcall('prepareForUser', given.accountId);
  }
  await dispatch(updateSession(given));
}

/** The user has left: every part of the state that is theirs begins anew. */
export const userSignedOut = createAction('Auth/userSignedOut');

/**
 * Starts to watch for the user's leaving: the returned function tells whether they have left since.
 * What was begun on behalf of one user must not reach the next one.
 */
export function watchForReset(): () => boolean {
  const departures = () => currentState()?.Auth.departures;
  const before = departures();
  return () => departures() !== before;
}

/** The page that asks for the app PIN is open, and no other may take its place. */
export const isPinAsked = (): boolean =>
  currentState()?.Auth.authenticationState === 'ROUTED_TO_MPIN';

/**
 * Whether the app was entered by another address since. Addresses are compared, since a launch tells
 * of its entry twice.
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
 * Runs what opens something outside of the app's own pages, such as the support chat. Where a payment
 * has postponed the check of the user, they unlock the app first.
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
 * Starts to watch whether a late page may still open: not for the next user, and not over the page
 * that asks for the app PIN.
 */
export function watchAccess(): () => boolean {
  const hasUserLeft = watchForReset();
  return () => !hasUserLeft() && !isPinAsked();
}

/** The session as events may carry it. */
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
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.USER_SESSION_EVENT,
      eventName: EVENT_TYPE[eventName],
      params,
    },
    ['Relic'],
  );
}
