import { nativeModule } from '@/native/nativeModule';
import type { Session } from '@/network/wire/Session';
import { limitWait } from '@/platform/async/limitWait';
import { parseOr } from '@/platform/json/parseOr';
import { isAndroid } from '@/platform/system/platform';
import { isReadableSession } from './isReadableSession';
import { retrieveSession } from './sessionStorage';

interface FoundSession {
  session: Session | null;
  /** The native side's copy, where that could be had and read. */
  mirrored: Session | null;
}

let begun: Promise<FoundSession> | undefined;

/**
 * Begins before the first drawing, which shows nobody's pages until the session is known.
 * `hasForgotten` tells whether a user had to be forgotten first; what was read meanwhile may be theirs.
 */
export function beginToFindSession(hasForgotten: Promise<boolean>): void {
  const found = readSession();
  begun = hasForgotten.then((isOutdated) => (isOutdated ? readSession() : found));
}

/** The session of the last run; one that can't be read is none. */
export function findSession(): Promise<FoundSession> {
  const found = begun ?? readSession();
  begun = undefined;
  return found;
}

async function readSession(): Promise<FoundSession> {
  const mirrored = isAndroid ? await readMirror() : null;
  const session = mirrored ?? (await retrieveSession().catch(() => null));
  return { session, mirrored };
}

async function readMirror(): Promise<Session | null> {
  const text = await limitWait(nativeModule('AuthModule').getSession()).catch(() => null);
  const session = parseOr<unknown>(text, null);
  return isReadableSession(session) ? session : null;
}
