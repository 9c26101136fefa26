import type { Session } from '@/network/wire/Session';
import { getSession } from './getSession';
import { retrieveSession } from './sessionStorage';

/** The session in force, else the one of the last launch. */
export async function fetchStateORStoreSession(): Promise<Session | null> {
  return getSession() ?? retrieveSession();
}
