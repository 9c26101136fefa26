import type { Context } from 'hono';
import { createMiddleware } from 'hono/factory';
import { randomUUID } from 'node:crypto';
import type { Session } from '@/network/wire/session';
import type { BackendEnv } from '../BackendState.ts';
import type { User } from './users.ts';

/** One user on one phone. */
export interface SignIn {
  user: User;
  accessToken: string;
  refreshToken: string;
  /** Access tokens that a refresh has replaced. */
  outdated: Set<string>;
}

/** Signs the phone that asks in; the answer carries its new session. */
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

/** Of several requests that bring the same outdated token, all get the same fresh one. */
function refresh(c: Context<BackendEnv>, known: SignIn): void {
  if (!known.outdated.has(c.req.header('at') ?? '')) {
    outdate(known);
  }
  c.set('signIn', known);
  c.set('isSessionNew', true);
}

/** The phone's access token is refused from now on, until it is refreshed. */
export function outdate(known: SignIn): void {
  known.outdated.add(known.accessToken);
  known.accessToken = randomUUID();
}

/** The phone's tokens are refused from now on, also the one that would refresh the other. */
export function refuse(known: SignIn): void {
  outdate(known);
  known.refreshToken = randomUUID();
}

/** The answer carries the session of nobody, which ends the one that the app holds. */
export function signOut(c: Context<BackendEnv>): void {
  const { state, signIn: ended } = c.var;
  state.signIns = state.signIns.filter((one) => one !== ended);
  c.set('signIn', undefined);
  c.set('isSessionNew', true);
}

/** Finds who asks. An outdated access token must be repeated with the refresh token. */
export const identify = createMiddleware<BackendEnv>(async (c, next) => {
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

/** The session as every answer shows it: always whole, since the app may keep it as it is. */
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
