import { isPlainObject } from '@reduxjs/toolkit';
import type { Session } from '@/network/wire/Session';

const mergedFields = ['isUPISessionActive', 'firstName', 'lastName', 'email'] as const;

/**
 * The held session with what an ordinary answer says of the user; tokens and all else stay. A text
 * that the answer leaves out is unset; the flag isn't, since no launch lands without it. Gives the
 * held session itself when nothing changed.
 */
export function mergeSession(held: Session, answered: Session | undefined): Session {
  if (!answered || !isPlainObject(answered) || answered.upiSessionPolicy === 'IGNORE') {
    return held;
  }
  const changed = mergedFields.filter(
    (field) =>
      answered[field] !== held[field] &&
      (field !== 'isUPISessionActive' || typeof answered[field] === 'boolean'),
  );
  return changed.length > 0
    ? { ...held, ...Object.fromEntries(changed.map((field) => [field, answered[field]])) }
    : held;
}
