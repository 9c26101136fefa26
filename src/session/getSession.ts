import type { Session } from '@/network/wire/Session';
import { currentState } from '@/platform/store/storeRef';

/** The session in force; none until it has been fetched at launch. */
export function getSession(): Session | undefined {
  return currentState()?.Auth.SESSION;
}

/** The server's mark on a mocked user, if any. */
export function isMockedUser(): unknown {
  return currentState()?.Auth.isMockedUser;
}
