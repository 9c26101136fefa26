import type { Session } from '@/network/wire/Session';

/** The session as events may carry it. */
export function withoutTokens(session: Session | null | undefined) {
  if (!session) {
    return session;
  }
  const { at: _at, rt: _rt, ...rest } = session;
  return rest;
}
