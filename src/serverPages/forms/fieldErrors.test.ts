/*
 * Checks which messages a text gets from its rules, limits and the `disabled` flag, by calling
 * `validator`, `textErrors` and `isValidDate` directly, without drawing a form. Rules built here
 * carry the message `wrong`, so the length of a result shows how many of them a text broke. Most
 * cases come from tables in which one row is one rule, amount or date.
 */
import type { FormFieldOperator, FormFieldValue, ValidationRule } from '@/network/wire/form';
import { isValidDate, textErrors, validator } from './fieldErrors';
import { getInitialFormState } from './FormState';

/**
 * `other` is spread last, so a case adds its comparison there and could also replace a default.
 * Without a field name or value in it, the rule has nothing to compare with and passes.
 */
const compare = (operation: FormFieldOperator, other: Partial<ValidationRule>): ValidationRule => ({
  ruleType: 'FIELD_COMPARE',
  operation,
  errorMessage: 'wrong',
  ...other,
});
const regex = (pattern: string): ValidationRule => ({
  ruleType: 'REGEX',
  regex: pattern,
  errorMessage: 'wrong',
});
const withAccount = { compareWithFieldName: 'account' };

test.each<[string, rule: ValidationRule, passing: string[], failing: string[]]>([
  ['a pattern accepts only matching texts', regex('^[0-9]+$'), ['12'], ['1a', '']],
  ['an invalid pattern accepts every text', regex('('), ['1a'], []],
  [
    'a fixed text has to match exactly',
    compare('EQUALS', { compareWithValue: '0123' }),
    ['0123', ''],
    ['123'],
  ],
  [
    'a fixed number is compared as a number',
    compare('EQUALS', { compareWithValue: 123 }),
    ['0123', '123'],
    ['12'],
  ],
  [
    'EQUALS compares with the text of another field',
    compare('EQUALS', withAccount),
    ['0100', ''],
    ['100'],
  ],
  [
    'NOT_EQUALS refuses the text of another field',
    compare('NOT_EQUALS', withAccount),
    ['100', ''],
    ['0100'],
  ],
  [
    'GREATER_THAN refuses equal numbers',
    compare('GREATER_THAN', withAccount),
    ['101'],
    ['100', '99'],
  ],
  [
    'LESSER_THAN compares numbers, not texts',
    compare('LESSER_THAN', { compareWithValue: '100' }),
    ['99', ''],
    ['100', '1000'],
  ],
  [
    'GREATER_THAN_OR_EQUAL accepts equal numbers',
    compare('GREATER_THAN_OR_EQUAL', { compareWithValue: 100 }),
    ['100'],
    ['99.99'],
  ],
  [
    'LESSER_THAN_OR_EQUAL accepts equal numbers',
    compare('LESSER_THAN_OR_EQUAL', { compareWithValue: 100 }),
    ['100', '9'],
    ['100.01'],
  ],
  [
    'every number is greater than an empty field',
    compare('GREATER_THAN', { compareWithFieldName: 'no' }),
    ['1'],
    [],
  ],
  ['a comparison with nothing accepts every text', compare('EQUALS', {}), ['1'], []],
  [
    'a rule that triggers an action accepts every text',
    { ruleType: 'TRIGGER_ACTION', errorMessage: 'wrong' },
    ['1'],
    [],
  ],
  [
    'a rule for the submission also applies while typing',
    { ...regex('^1'), validateOnSubmit: true },
    ['1'],
    ['2'],
  ],
])('validation rules: %s', (_, rule, passing, failing) => {
  // The leading zero tells the two ways of comparing apart: EQUALS takes "0100" and "100" as
  // different texts, while GREATER_THAN turns both into 100 and so refuses "100" as equal.
  const account: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'account', value: '0100' };
  const state = getInitialFormState([account]);
  // `isEmpty` stays false here, so an empty text does reach the rules. A pattern can then refuse
  // it, whereas a comparison lets it pass by itself.
  const errors = (text: string) => validator(text, [rule], state);
  expect(passing.flatMap(errors)).toEqual([]);
  // `map` keeps one list for each text, so every failing text has to give exactly one message.
  expect(failing.map(errors)).toEqual(failing.map(() => ['wrong']));
});

test('a broken rule without a valid message gives an empty text, and an empty field breaks no rule', () => {
  const withMessage = (message: unknown) => ({ ...regex('^1'), errorMessage: message as string });
  // Four rules give three messages, as the null one is dropped before any rule is checked.
  const rules = [withMessage(undefined), withMessage({}), null as never, regex('^1')];
  expect(validator('2', rules)).toEqual(['', '', 'wrong']);
  expect(validator('', rules, undefined, true)).toEqual([]);
});

test.each([
  ['', ['Amount cannot be less than 100']],
  ['99.99', ['Amount cannot be less than 100']],
  ['1,000', ['wrong']],
  ['5,000.01', ['Amount cannot be more than 5000']],
  ['100', []],
])('the limits of the amount "%s" are checked before its rules', (text, errors) => {
  // "1,000" is read as 1000, which is within the limits but not below 1000, so the rule's message
  // appears. "5,000.01" breaks the rule too, yet only the limit is reported.
  const rule = compare('LESSER_THAN', { compareWithValue: 1000 });
  const limits = { minAmount: 100, maxAmount: 5000, label: 'Amount' };
  expect(
    textErrors({ inputType: 'CURRENCY', validationRuleList: [rule], ...limits }, text),
  ).toEqual(errors);
});

test.each([
  [29, 2, 2024, true],
  [29, 2, 2023, false],
  [31, 4, 2026, false],
  [1, 13, 2026, false],
  [0, 1, 2026, false],
  [1, 1, 50, true],
])('%d/%d/%d is a valid date: %s', (day, month, year, isDay) => {
  // `Date` rolls an impossible day over, so 29 February 2023 becomes 1 March and no longer matches
  // the input.
  expect(isValidDate(day, month, year)).toBe(isDay);
});

test('a disabled field has no errors', () => {
  // "3,000" breaks both the maximum and the pattern, so only the `disabled` flag can explain an
  // empty result.
  const rules = { maxAmount: 1000, validationRuleList: [regex('^$')] };
  expect(textErrors({ inputType: 'CURRENCY', disabled: true, ...rules }, '3,000')).toEqual([]);
});
