import type { Context } from 'hono';
import { randomUUID } from 'node:crypto';
import type { BackendEnv } from '../BackendEnv.ts';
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
  c.set('signIn', added);
  c.set('isSessionNew', true);
}

/** Of several requests that bring the same outdated token, all get the same fresh one. */
export function refresh(c: Context<BackendEnv>, known: SignIn): void {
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

/** The answer carries the session of nobody, which ends the one that the app holds. */
export function signOut(c: Context<BackendEnv>): void {
  const { state, signIn: ended } = c.var;
  state.signIns = state.signIns.filter((one) => one !== ended);
  c.set('signIn', undefined);
  c.set('isSessionNew', true);
}
