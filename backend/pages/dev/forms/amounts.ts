import type { TextBoxFieldValue } from '@/network/wire/form';
import { formPage, formSlot } from '../../../builders/form.ts';

const fields: TextBoxFieldValue[] = [
  {
    formFieldType: 'CURRENCY',
    inputType: 'CURRENCY',
    name: 'amount',
    label: 'Amount',
    currencyType: 'RUPEES',
    minAmount: 100,
    maxAmount: 5000,
  },
  {
    formFieldType: 'TEXT_BOX',
    inputType: 'MASKED_NUMBER',
    name: 'card',
    label: 'Card',
    mask: 'XXXX XXXX',
    maskPosition: 'START',
    maxCharacters: 16,
    maskLength: 8,
    specialCharIndices: [4, 8, 12],
  },
];

export const amounts = formPage('Amounts', [formSlot('amounts', fields)]);
