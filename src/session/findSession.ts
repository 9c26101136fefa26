import { retrieveSession } from './sessionStorage';

import { nativeModule } from '@/native/nativeModule';
import { parseOr } from '@/platform/json/parseOr';
import { isAndroid } from '@/platform/system/platform';

import type { Session } from '@/network/wire/Session';

interface FoundSession {
  session: Session | null;
  /** The native side's copy, where that could be had and read. */
  mirrored: Session | null;
}

let begun: Promise<FoundSession> | undefined;

/** Begins before the first drawing, which shows nobody's pages until the session is known. */
export function beginToFindSession(): void {
  begun = readSession();
  // Who asks for it hears of a failure.
  begun.catch(() => undefined);
}

/** The session of the last run. */
export function findSession(): Promise<FoundSession> {
  const found = begun ?? readSession();
  begun = undefined;
  return found;
}

async function readSession(): Promise<FoundSession> {
  const mirrored = isAndroid ? await readMirror() : null;
  return { session: mirrored ?? (await retrieveSession()), mirrored };
}

async function readMirror(): Promise<Session | null> {
  const text = await nativeModule('AuthModule')
    .getSession()
    .catch(() => null);
  return text ? parseOr<Session | null>(text, null) : null;
}
