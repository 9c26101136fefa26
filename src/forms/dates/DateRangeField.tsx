/*
 * Accepts the props of a date range field and draws nothing.
 */
import type { DateRangeFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';

export function DateRangeField(_props: FieldViewProps<DateRangeFieldValue>) {
  return null;
}
