/*
 * Describes a form with text boxes that show a mandatory field, digit checks, a comparison between
 * two fields and a box for remarks.
 */
import { formPage, formSlot, textBox } from '../../../builders/form.ts';

/**
 * The comparison finds the other box by its name, so renaming `account` means changing the rule
 * too.
 */
const fields = [
  textBox('name', 'Name', { mandatory: true }),
  textBox('account', 'Account number', {
    inputType: 'NUMBER_PAD',
    validationRegex: '^\\d+$',
  }),
  textBox('repeat', 'Repeat it', {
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
  }),
  textBox('remarks', 'Remarks', {
    placeholder: 'What is it for?',
    inputType: 'REMARKS',
    autoCapitalize: 'sentences',
    subText: 'The payee sees it',
  }),
];

export const texts = formPage('Texts', [formSlot('texts', fields)]);
