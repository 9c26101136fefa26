import { isSameData } from '@/platform/json';

/**
 * What an input holds once the server has described it anew. It follows the server as long as it
 * holds what the server had put there. What the user has entered stays, unless the server has locked
 * the input by now.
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

/** An emptied field looks like one that never had a value. */
const looksLike = (one: unknown, other: unknown) =>
  isSameData(one || undefined, other || undefined);
