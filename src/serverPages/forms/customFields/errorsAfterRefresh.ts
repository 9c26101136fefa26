import type { FormFieldValue } from '@/network/wire/form';
import { textErrors } from '../fieldErrors';
import { isTextBox } from '../FieldMapper';

/**
 * The errors of a text that stays while the server changes the field's record. `found` has the
 * errors before the change. Those that the old rules don't explain came from the server, and stay.
 */
export function errorsAfterRefresh(
  text: string | undefined,
  found: readonly string[] | undefined,
  oldField?: FormFieldValue,
  newField?: FormFieldValue,
): readonly string[] | undefined {
  // The rules don't apply to the server's own start value.
  const refusals = text === newField?.value ? [] : brokenRules(text, newField);
  if (refusals.length > 0) {
    return refusals;
  }
  return brokenRules(text, oldField).length > 0 ? undefined : found;
}

const brokenRules = (text?: string, field?: FormFieldValue): readonly string[] =>
  text && field && isTextBox(field) ? textErrors(field, text) : [];
