import { isSameData } from '@/platform/json';

/**
 * The value of an input after the server has sent a new start value for it. The new start value
 * replaces the old one. It only replaces the user's input if the server has disabled the field.
 */
export function followStart<Value>(
  held: Value,
  oldStart: Value,
  newStart: Value,
  isLocked = false,
): Value {
  const isReplaced = isLocked || looksLike(held, oldStart);
  return isReplaced && !looksLike(held, newStart) ? newStart : held;
}

/** Compares two values. All empty values count as the same, whether "", null or undefined. */
const looksLike = (one: unknown, other: unknown) =>
  isSameData(one || undefined, other || undefined);
