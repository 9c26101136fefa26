/*
 * Describes a form with a currency box limited to 100 through 5000 and a masked card number box.
 */
import { formPage, formSlot, textBox } from '../../../builders/form.ts';

/**
 * The mask length of 8 equals the number of X characters in the mask.
 */
const fields = [
  textBox('amount', 'Amount', {
    formFieldType: 'CURRENCY',
    inputType: 'CURRENCY',
    currencyType: 'RUPEES',
    minAmount: 100,
    maxAmount: 5000,
  }),
  textBox('card', 'Card', {
    inputType: 'MASKED_NUMBER',
    mask: 'XXXX XXXX',
    maskPosition: 'START',
    maxCharacters: 16,
    maskLength: 8,
    specialCharIndices: [4, 8, 12],
  }),
];

export const amounts = formPage('Amounts', [formSlot('amounts', fields)]);
