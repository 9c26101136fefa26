import type { TextBoxFieldValue } from '@/network/wire/form';
import type { FieldViewProps } from '../FieldMapper';

export function TextBoxField(_props: FieldViewProps<TextBoxFieldValue>) {
  return null;
}
