import type { FormFieldOperator, FormFieldValue, ValidationRule } from '@/network/wire/form';
import { isValidDate, textErrors, validator } from './fieldErrors';
import { getInitialFormState } from './FormState';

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
  ['a pattern', regex('^[0-9]+$'), ['12'], ['1a', '']],
  ['an unreadable pattern', regex('('), ['1a'], []],
  ['a fixed text', compare('EQUALS', { compareWithValue: '0123' }), ['0123', ''], ['123']],
  ['a fixed number', compare('EQUALS', { compareWithValue: 123 }), ['0123', '123'], ['12']],
  ['the same text', compare('EQUALS', withAccount), ['0100', ''], ['100']],
  ['another text', compare('NOT_EQUALS', withAccount), ['100', ''], ['0100']],
  ['more', compare('GREATER_THAN', withAccount), ['101'], ['100', '99']],
  ['less', compare('LESSER_THAN', { compareWithValue: '100' }), ['99', ''], ['100', '1000']],
  ['at least', compare('GREATER_THAN_OR_EQUAL', { compareWithValue: 100 }), ['100'], ['99.99']],
  ['at most', compare('LESSER_THAN_OR_EQUAL', { compareWithValue: 100 }), ['100', '9'], ['100.01']],
  ['more than an empty field', compare('GREATER_THAN', { compareWithFieldName: 'no' }), ['1'], []],
  ['nothing to compare with', compare('EQUALS', {}), ['1'], []],
  ['an action', { ruleType: 'TRIGGER_ACTION', errorMessage: 'wrong' }, ['1'], []],
  ['sending', { ...regex('^1'), validateOnSubmit: true }, ['1'], ['2']],
])('the rule for %s', (_, rule, passing, failing) => {
  const account: FormFieldValue = { formFieldType: 'TEXT_BOX', name: 'account', value: '0100' };
  const state = getInitialFormState([account]);
  const errors = (text: string) => validator(text, [rule], state);
  expect(passing.flatMap(errors)).toEqual([]);
  expect(failing.map(errors)).toEqual(failing.map(() => ['wrong']));
});

test('a failed rule without a readable message leaves an empty text; an empty field breaks none', () => {
  const withMessage = (message: unknown) => ({ ...regex('^1'), errorMessage: message as string });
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
])('the amount "%s" is checked for its limits, then by its rules', (text, errors) => {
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
])('%d/%d/%d is a day: %s', (day, month, year, isDay) => {
  expect(isValidDate(day, month, year)).toBe(isDay);
});

test('a locked text is never wrong', () => {
  const rules = { maxAmount: 1000, validationRuleList: [regex('^$')] };
  expect(textErrors({ inputType: 'CURRENCY', disabled: true, ...rules }, '3,000')).toEqual([]);
});
