import { presentPlace, type Place } from '@/navigation/place';
import type { Session } from '@/network/wire/session';
import { presentOutsideRequest, type OutsideRequest } from '@/session/outsideRequest';
import { getSession, presentUser } from '@/session/session';

/** Who has made a call. Its answer must not affect anybody else. */
export interface Caller {
  user: ReturnType<typeof presentUser> | 'REPLACED';
  /** The session and the place of the user when the call began. */
  readonly session?: Session;
  readonly place?: Place;
  readonly outsideRequest: OutsideRequest;
}

/**
 * The newest login that is still unanswered. A user may start a second login before the first one
 * is answered, and only the newest one counts.
 */
let pendingLogin: Caller | undefined;

/** To be called when a call begins. By default, it is made from where the user is. */
export function noteCaller(isLogin = false, place = presentPlace()): Caller {
  const caller: Caller = {
    user: presentUser(),
    session: getSession(),
    place,
    outsideRequest: presentOutsideRequest(),
  };
  if (isLogin) {
    if (pendingLogin) {
      pendingLogin.user = 'REPLACED';
    }
    pendingLogin = caller;
  }
  return caller;
}

export const hasCallerLeft = (caller: Caller): boolean =>
  caller !== pendingLogin && caller.user !== presentUser();

/**
 * To be called when the app has stored the session that came with the answer to this call. After a
 * login, that is the session of another user, who counts as the caller from then on. Otherwise the
 * app would ignore the rest of the answer, such as the page that it opens.
 */
export function followSession(caller: Caller): void {
  caller.user = presentUser();
  if (caller === pendingLogin) {
    pendingLogin = undefined;
  }
}
