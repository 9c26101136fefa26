import type { TextBoxFieldValue } from '@/network/wire/form';
import { formPage, formSlot } from '../../../builders/form.ts';

const fields: TextBoxFieldValue[] = [
  { formFieldType: 'TEXT_BOX', name: 'name', label: 'Name', mandatory: true },
  {
    formFieldType: 'TEXT_BOX',
    name: 'account',
    label: 'Account number',
    inputType: 'NUMBER_PAD',
    validationRegex: '^\\d+$',
  },
  {
    formFieldType: 'TEXT_BOX',
    name: 'repeat',
    label: 'Repeat it',
    inputType: 'NUMBER_PAD',
    validationRegex: '^\\d+$',
    validationRuleList: [
      {
        ruleType: 'FIELD_COMPARE',
        compareWithFieldName: 'account',
        operation: 'EQUALS',
        errorMessage: 'Numbers differ',
      },
    ],
  },
  {
    formFieldType: 'TEXT_BOX',
    name: 'remarks',
    label: 'Remarks',
    placeholder: 'What is it for?',
    inputType: 'REMARKS',
    autoCapitalize: 'sentences',
    subText: 'The payee sees it',
  },
];

export const texts = formPage('Texts', [formSlot('texts', fields)]);
