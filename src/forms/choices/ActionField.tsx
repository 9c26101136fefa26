/*
 * Accepts the props of an action field and draws nothing.
 */
import type { ActionFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';

export function ActionField(_props: FieldViewProps<ActionFieldValue>) {
  return null;
}
