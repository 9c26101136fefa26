/*
 * Accepts the props of a dropdown field and draws nothing.
 */
import type { DropdownFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';

export function DropdownField(_props: FieldViewProps<DropdownFieldValue>) {
  return null;
}
