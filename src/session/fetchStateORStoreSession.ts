import { getSession } from './getSession';
import { retrieveSession } from './sessionStorage';

import type { Session } from '@/network/wire/Session';

/** The session in force, else the one of the last launch. */
export async function fetchStateORStoreSession(): Promise<Session | null> {
  return getSession() ?? retrieveSession();
}
