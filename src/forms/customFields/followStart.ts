import type { FormFieldValue } from '@/network/wire/form';
import { isSameData } from '@/platform/json';
import { textErrors } from '../fieldErrors';
import { isTextBox } from '../FieldMapper';

/**
 * What a field holds once the server has described it anew. The user's own stays, unless the server
 * has locked the field by now.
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

/**
 * What is wrong with a text that stays while its record changes. What neither record's rules have
 * found was said by the server and still holds.
 */
export function followRules(
  text: string | undefined,
  found: readonly string[] | undefined,
  oldField?: FormFieldValue,
  newField?: FormFieldValue,
): readonly string[] | undefined {
  // As at the start, the server's own text is not judged.
  const refusals = text === newField?.value ? [] : brokenRules(text, newField);
  if (refusals.length > 0) {
    return refusals;
  }
  return brokenRules(text, oldField).length > 0 ? undefined : found;
}

const brokenRules = (text?: string, field?: FormFieldValue): readonly string[] =>
  text && field && isTextBox(field) ? textErrors(field, text) : [];
