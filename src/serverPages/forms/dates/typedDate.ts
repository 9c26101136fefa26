import { DateFormatter, type DateFieldValue, type ValidationRule } from '@/network/wire/form';
import { listOf, ownEntry } from '@/platform/json';
import { isValidDate, validator } from '../fieldErrors';

export const getDateFormat = (format?: string): DateFormatter =>
  ownEntry(DateFormatter, format ?? '') ?? DateFormatter.MM_YY;

/**
 * Puts the "/" between the digits of a date. A complete part gets the "/" after it only while the
 * text grows, so that the user can delete it.
 */
type Converter = (text: string, isGrowing?: boolean) => string;

const converter =
  (separate: (digits: string) => string): Converter =>
  (text, isGrowing = true) => {
    // A separator after a single digit completes that part, so "7/" becomes "07/". Keyboards for
    // numbers may have "-" or "." in place of "/".
    const padded = isGrowing ? text.replace(/\b\d(?=\W)/g, '0$&') : text;
    const separated = separate(padded.replace(/\D/g, ''));
    return isGrowing ? separated : separated.replace(/\/$/, '');
  };

const closeFirst = (digits: string) => digits.replace(/^\d\d/, '$&/');

export const convertToYYMMFormat = converter(closeFirst);
export const convertToDDMMYYYYFormat = converter((digits) =>
  closeFirst(digits).replace(/\/\d\d/, '$&/'),
);

/** The last part takes all remaining digits, so short and long years have the same converter. */
export const dateConverters: Readonly<Record<DateFormatter, Converter>> = {
  DD_MM: convertToYYMMFormat,
  DD_MM_YY: convertToDDMMYYYYFormat,
  DD_MM_YYYY: convertToDDMMYYYYFormat,
  MM_YY: convertToYYMMFormat,
  MM_YYYY: convertToYYMMFormat,
};

/**
 * Returns the text to show after the user has changed it from `before` to `now`. If the change is
 * refused, this is the former text. A shorter text may come from deleting or from pasting over the
 * old one. `caret` tells them apart, because it is at the end after pasting.
 */
export function handleDateChange(
  before: string,
  now: string,
  layout: DateFormatter,
  caret?: number,
): string {
  const isPasted = caret === now.length && !before.startsWith(now);
  const isShrinking = now.length < before.length && !isPasted;
  const text = dateConverters[layout](now, isPasted || now.length > before.length);
  const isTaken =
    text.length <= layout.length &&
    now.split('/').length <= layout.split('_').length &&
    // A first "/" further right can't be the end of a day or month.
    now.indexOf('/') < 6;
  // Deleting is always allowed, because the server may have set a text that is too long.
  return isTaken || isShrinking ? text : before;
}

interface CalendarDate {
  day: number;
  month: number;
  year: number;
}

const units: Readonly<Record<string, keyof CalendarDate>> = {
  DD: 'day',
  MM: 'month',
  YY: 'year',
  YYYY: 'year',
};

/** Reads a date. Parts that are missing or incomplete get a value that is always valid. */
export function readDate(text: string, layout: DateFormatter): CalendarDate {
  const date = { day: 1, month: 1, year: 2000 };
  const pieces = text.split('/');
  layout.split('_').forEach((part, index) => {
    const piece = pieces[index] ?? '';
    const unit = units[part];
    if (unit && piece.length >= part.length) {
      date[unit] = Number(piece) + (part === 'YY' ? 2000 : 0);
    }
  });
  return date;
}

/** Negative if the first date is earlier, and 0 if both are the same. */
export const compareDateWithoutTime = (one: CalendarDate, other: CalendarDate): number =>
  one.year - other.year || one.month - other.month || one.day - other.day;

export interface DateRules {
  label?: string;
  dateFormat: DateFormatter;
  /** Both limits are written as DD/MM/YYYY, no matter how the typed date is laid out. */
  minDate?: string;
  maxDate?: string;
  minDateErrorMsg?: string;
  maxDateErrorMsg?: string;
  validationRuleList?: ValidationRule[];
}

export const dateRules = (field: DateFieldValue): DateRules => ({
  label: field.label,
  dateFormat: getDateFormat(field.dateFormatter),
  minDate: field.minValue,
  maxDate: field.maxValue,
  minDateErrorMsg: field.minValueError,
  maxDateErrorMsg: field.maxValueError,
  validationRuleList: field.validationRuleList,
});

/** Returns the error message of a typed date. It may be empty if a rule has no message. */
export function validateDate(text: string, rules: DateRules): string | undefined {
  const { label, dateFormat, minDate, maxDate } = rules;
  const [refusal] = validator(text, listOf(rules.validationRuleList));
  if (refusal !== undefined) {
    return refusal;
  }
  if (text === '') {
    return undefined;
  }
  const date = readDate(text, dateFormat);
  if (text.length !== dateFormat.length || !isValidDate(date.day, date.month, date.year)) {
    return 'Invalid Date';
  }
  const latest = parseDate(maxDate, dateFormat);
  if (latest && compareDateWithoutTime(date, latest) > 0) {
    return rules.maxDateErrorMsg || `${label ?? ''} cannot be greater than ${maxDate}`.trim();
  }
  const earliest = parseDate(minDate, dateFormat);
  if (earliest && compareDateWithoutTime(date, earliest) < 0) {
    return rules.minDateErrorMsg || `${label ?? ''} cannot be less than ${minDate}`.trim();
  }
  return undefined;
}

/** Reads a limit. A limit that isn't a date or is shorter than the typed date is ignored. */
function parseDate(text: string | undefined, layout: DateFormatter): CalendarDate | undefined {
  if (typeof text !== 'string' || text.length < layout.length) {
    return undefined;
  }
  const [day = NaN, month = NaN, shortYear = NaN] = text.split('/').map(Number);
  const year = shortYear < 100 ? 2000 + shortYear : shortYear;
  return isValidDate(day, month, year) ? { day, month, year } : undefined;
}
