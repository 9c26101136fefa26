/*
 * Accepts the props of a checkbox field and draws nothing.
 */
import type { CheckboxFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';

export function CheckboxField(_props: FieldViewProps<CheckboxFieldValue>) {
  return null;
}
