import type { Context } from 'hono';
import { createMiddleware } from 'hono/factory';
import { randomUUID } from 'node:crypto';
import type { Session } from '@/network/wire/session';
import type { BackendEnv } from '../BackendState.ts';
import type { User } from './users.ts';

/** The session of one user on one phone. */
export interface SignIn {
  user: User;
  accessToken: string;
  refreshToken: string;
  /** Access tokens that have been replaced by newer ones. */
  outdated: Set<string>;
}

/**
 * Signs the user in on the phone that has sent the request. The answer contains the new session.
 */
export function signIn(c: Context<BackendEnv>, user: User): void {
  const added: SignIn = {
    user,
    accessToken: randomUUID(),
    refreshToken: randomUUID(),
    outdated: new Set(),
  };
  c.var.state.signIns.push(added);
  c.var.state.lastUser = user;
  c.set('signIn', added);
  c.set('isSessionNew', true);
}

/**
 * Gives a phone a new access token. If several requests bring the same outdated token, all of them
 * get the same new one.
 */
function refresh(c: Context<BackendEnv>, known: SignIn): void {
  if (!known.outdated.has(c.req.header('at') ?? '')) {
    expireAccessToken(known);
  }
  c.set('signIn', known);
  c.set('isSessionNew', true);
}

/** Refuses the phone's access token from now on. The phone has to refresh it. */
export function expireAccessToken(known: SignIn): void {
  known.outdated.add(known.accessToken);
  known.accessToken = randomUUID();
}

/** Refuses both tokens of the phone from now on. Its user has to sign in again. */
export function revokeTokens(known: SignIn): void {
  expireAccessToken(known);
  known.refreshToken = randomUUID();
}

/**
 * Signs the phone out. The answer contains an empty session, which ends the one that the app holds.
 */
export function signOut(c: Context<BackendEnv>): void {
  const { state, signIn: ended } = c.var;
  state.signIns = state.signIns.filter((one) => one !== ended);
  c.set('signIn', undefined);
  c.set('isSessionNew', true);
}

/**
 * Finds the user who has sent the request. A request with an outdated access token has to be
 * repeated with the refresh token.
 */
export const identifyUser = createMiddleware<BackendEnv>(async (c, next) => {
  const { signIns } = c.var.state;
  const accessToken = c.req.header('at') ?? '';
  const refreshToken = c.req.header('rt');

  if (refreshToken !== undefined) {
    const known = signIns.find((one) => one.refreshToken === refreshToken);
    if (!known) {
      return c.body(null, 401);
    }
    refresh(c, known);
    return next();
  }
  if (signIns.some(({ outdated }) => outdated.has(accessToken))) {
    return new Response(null, { status: 206 });
  }
  c.set(
    'signIn',
    signIns.find((one) => one.accessToken === accessToken),
  );
  return next();
});

/**
 * The session for an answer. It is always complete, because the app may replace its own with it.
 */
export function sessionOf(signIn: SignIn | undefined): Session {
  const common = { twoFa: false, orbanaFirstUser: false, ts: Date.now() };
  if (!signIn) {
    return { isLoggedIn: false, isUPISessionActive: false, ...common };
  }
  const { user, accessToken, refreshToken } = signIn;
  const { records: _, ...profile } = user;
  const { firstName, lastName, mobileNumber, accountId } = profile;
  return {
    ...profile,
    isLoggedIn: true,
    at: accessToken,
    rt: refreshToken,
    tracking: { firstName, lastName, mobile: mobileNumber, accountId },
    ...common,
  };
}
