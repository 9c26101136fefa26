import { isPlainObject } from '@reduxjs/toolkit';
import type { Session } from '@/network/wire/Session';

/**
 * Whether a session may be kept as it is. Without its flag no start would know whether anybody is
 * signed in, and a token of another kind would fail every call. Who is signed out has no tokens.
 */
export function isReadableSession(value: unknown): value is Session {
  if (!isPlainObject(value)) {
    return false;
  }
  const { isLoggedIn, at, rt } = value as Record<keyof Session, unknown>;
  return typeof isLoggedIn === 'boolean' && [at, rt].every(isToken);
}

const isToken = (value: unknown) => value == null || typeof value === 'string';
