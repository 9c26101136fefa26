import {
  FormFieldOperator,
  TextBoxInputType,
  ValidationRuleType,
  type TextBoxFieldValue,
  type ValidationRule,
} from '@/network/wire/form';
import { listOf } from '@/platform/json';
import { getNumberFromCommaSeparatedAmount } from '@/platform/text/amounts';
import { matches } from '@/platform/text/matches';
import type { FormState } from './FormState';

/** The values of a form's fields. Some rules compare a field with another one. */
type Values = Pick<FormState, 'fieldValueMap'>;

/**
 * The error messages of a text box that holds this text. A disabled box has none, because the user
 * couldn't correct it.
 */
export function textErrors(field: TextBoxFieldValue, text: string, state?: Values): string[] {
  if (field.disabled) {
    return [];
  }
  const broken = ruleErrors(field, text, state);
  return broken.length > 0 ? broken : typingErrors(field, text);
}

function ruleErrors(field: TextBoxFieldValue, text: string, state?: Values): string[] {
  const rules = field.validationRuleList;
  if (field.inputType !== TextBoxInputType.CURRENCY) {
    return validator(text, rules, state, text === '');
  }
  const amount = getNumberFromCommaSeparatedAmount(text);
  const limit = amountLimit(field, amount);
  return limit ? [limit] : validator(String(amount), rules, state, text === '');
}

/**
 * The error messages of a box that holds the server's start value. The rules don't apply to that
 * value, but an amount has to be within the field's limits.
 */
export function startValueErrors(field: TextBoxFieldValue, text: string): string[] {
  if (field.inputType !== TextBoxInputType.CURRENCY || text === '') {
    return [];
  }
  const isAboveLimit =
    getNumberFromCommaSeparatedAmount(text) > (Number(field.maxAmount) || Infinity);
  return isAboveLimit ? textErrors(field, text) : typingErrors(field, text);
}

/**
 * The error of a text that is too long or doesn't match the field's pattern. The input refuses such
 * texts, except for amounts, but the server may have changed the limits after the user had typed.
 */
function typingErrors(field: TextBoxFieldValue, text: string): string[] {
  const { label, inputType, maxCharacters, maskLength = 0, validationRegex } = field;
  if (text === '' || inputType === TextBoxInputType.PHONE_PAD) {
    return [];
  }
  const isMasked = inputType === TextBoxInputType.MASKED_NUMBER;
  const longest = isMasked ? (maxCharacters ?? MASKED_LENGTH) - maskLength : Number(maxCharacters);
  const hasPattern = !isMasked && inputType !== TextBoxInputType.ADORNMENT;
  const value = inputType === TextBoxInputType.CURRENCY ? text.replaceAll(',', '') : text;
  if (longest > 0 && value.length > longest) {
    return [`${label || 'This'} cannot be longer than ${longest} characters`];
  }
  return hasPattern && !matches(value, validationRegex) ? [`Invalid ${label || 'text'}`] : [];
}

/** The length of a masked number if the server doesn't give one. */
export const MASKED_LENGTH = 16;

function amountLimit(
  { label, minAmount, maxAmount }: TextBoxFieldValue,
  amount: number,
): string | undefined {
  const message = (limit: string, bound: unknown) =>
    [label, limit, bound].filter((part) => part !== undefined && part !== '').join(' ');
  if (isGiven(maxAmount) && amount > Number(maxAmount)) {
    return message('cannot be more than', maxAmount);
  }
  return isGiven(minAmount) && amount < Number(minAmount)
    ? message('cannot be less than', minAmount)
    : undefined;
}

const isGiven = (value: unknown) => value !== undefined && value !== null && value !== '';

/**
 * The error messages of the rules that a text breaks. A rule without a message gives an empty text.
 * An empty field (`isEmpty`) breaks no rule, since `mandatory` says whether it has to be filled in.
 */
export function validator(
  value: string,
  rules: readonly ValidationRule[] | undefined,
  formState?: Values,
  isEmpty = false,
): string[] {
  return isEmpty
    ? []
    : listOf(rules)
        .filter((rule) => !passes(rule, value, formState))
        // Drawing a message that isn't a text would crash the whole form while the user types.
        .map(({ errorMessage }) => (typeof errorMessage === 'string' ? errorMessage : ''));
}

function passes(rule: ValidationRule, value: string, formState?: Values): boolean {
  switch (rule.ruleType) {
    case ValidationRuleType.REGEX:
      return matches(value, rule.regex);
    case ValidationRuleType.FIELD_COMPARE:
      return value === '' || compares(rule, value, formState);
    default:
      return true;
  }
}

function compares(
  { operation, compareWithFieldName, compareWithValue }: ValidationRule,
  value: string,
  formState?: Values,
): boolean {
  if (compareWithFieldName ? !formState : !isGiven(compareWithValue)) {
    return true;
  }
  const held = compareWithFieldName
    ? formState?.fieldValueMap.get(compareWithFieldName)?.data
    : compareWithValue;
  const other = typeof held === 'string' || typeof held === 'number' ? held : '';
  // Only a fixed number is compared as a number. As accounts, "0123" and "123" are different.
  const isSame =
    !compareWithFieldName && typeof other === 'number'
      ? Number(value) === other
      : value === String(other);
  const difference = other !== '' ? Number(value) - Number(other) : undefined;
  const holds: Record<FormFieldOperator, boolean> = {
    EQUALS: isSame,
    NOT_EQUALS: !isSame,
    GREATER_THAN: difference === undefined || difference > 0,
    LESSER_THAN: difference === undefined || difference < 0,
    GREATER_THAN_OR_EQUAL: difference === undefined || difference >= 0,
    LESSER_THAN_OR_EQUAL: difference === undefined || difference <= 0,
  };
  return operation === undefined || (holds[operation] ?? true);
}

/** Whether the day exists in the calendar. */
export function isValidDate(day: number, month: number, year: number): boolean {
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, month - 1, day);
  return date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day;
}
