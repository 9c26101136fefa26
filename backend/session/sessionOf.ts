import type { Session } from '@/network/wire/Session';
import type { SignIn } from './signIns.ts';

/** The session as every answer shows it: always whole, since the app may keep it as it is. */
export function sessionOf(signIn: SignIn | undefined): Session {
  const common = { twoFa: false, orbanaFirstUser: false, ts: Date.now() };
  if (!signIn) {
    return { isLoggedIn: false, isUPISessionActive: false, ...common };
  }
  const { user, accessToken, refreshToken } = signIn;
  return {
    ...user,
    isLoggedIn: true,
    at: accessToken,
    rt: refreshToken,
    tracking: { user_id: user.accountId },
    ...common,
  };
}
