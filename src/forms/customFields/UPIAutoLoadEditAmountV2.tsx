/*
 * Accepts the props of a custom field and draws nothing.
 */
import type { CustomFieldProps } from '../FieldMapper';

export function UPIAutoLoadEditAmountV2(_props: CustomFieldProps<object>) {
  return null;
}
