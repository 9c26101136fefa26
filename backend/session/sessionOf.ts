import type { SignIn } from './signIns.ts';
import type { Session } from '@/network/wire/Session';

/** The session as every answer shows it: the app only compares the user's data with its own. */
export function sessionOf(signIn: SignIn | undefined): Session {
  if (!signIn) {
    return { isLoggedIn: false, isUPISessionActive: false };
  }
  const { firstName, lastName, email, isUPISessionActive } = signIn.user;
  return { isLoggedIn: true, isUPISessionActive, firstName, lastName, email };
}

/** The session as the app is to keep it. */
export function wholeSessionOf(signIn: SignIn | undefined): Session {
  const session = { ...sessionOf(signIn), twoFa: false, orbanaFirstUser: false, ts: Date.now() };
  if (!signIn) {
    return session;
  }
  const { accountId, mobileNumber } = signIn.user;
  return {
    ...session,
    accountId,
    mobileNumber,
    at: signIn.accessToken,
    rt: signIn.refreshToken,
    tracking: { user_id: accountId },
  };
}
