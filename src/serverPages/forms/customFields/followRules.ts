import type { FormFieldValue } from '@/network/wire/form';
import { textErrors } from '../fieldErrors';
import { isTextBox } from '../FieldMapper';

/**
 * What is wrong with a text that stays while its record changes. An error that the old record's rules
 * don't explain came from the server, and stays too.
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
