import type { DateFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';

export function DateField(_props: FieldViewProps<DateFieldValue>) {
  return null;
}
