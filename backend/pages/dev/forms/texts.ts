import type { TextBoxFieldValue } from '@/network/wire/form';
import { formPage, formSlot } from '../../../builders/form.ts';

const fields: TextBoxFieldValue[] = [
  { formFieldType: 'TEXT_BOX', name: 'name', label: 'Name', mandatory: true },
];

export const texts = formPage('Texts', [formSlot('texts', fields)]);
