import type { Session } from '@/network/wire/Session';

const mergedFields = ['isUPISessionActive', 'firstName', 'lastName', 'email'] as const;

/**
 * The held session with what an ordinary answer says of the user; tokens and all else stay. A field
 * that the answer leaves out is unset. Gives the held session itself when nothing changed.
 */
export function mergeSession(held: Session, answered: Session | undefined): Session {
  if (!answered || answered.upiSessionPolicy === 'IGNORE') {
    return held;
  }
  const changed = mergedFields.filter((field) => answered[field] !== held[field]);
  return changed.length > 0
    ? { ...held, ...Object.fromEntries(changed.map((field) => [field, answered[field]])) }
    : held;
}
