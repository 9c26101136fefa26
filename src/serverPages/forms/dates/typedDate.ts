import { DateFormatter, type DateFieldValue, type ValidationRule } from '@/network/wire/form';
import { listOf, ownEntry } from '@/platform/json';
import { isValidDate, validator } from '../fieldErrors';

export const getDateFormat = (format?: string): DateFormatter =>
  ownEntry(DateFormatter, format ?? '') ?? DateFormatter.MM_YY;

/** Lays out the digits of a text. A part that is full gets its "/" only while the text grows. */
type Converter = (text: string, isGrowing?: boolean) => string;

const converter =
  (separate: (digits: string) => string): Converter =>
  (text, isGrowing = true) => {
    // Who types a separator after a single digit has finished that part: "7/" is "07/". Keyboards
    // for numbers may have "-" or "." in place of "/".
    const padded = isGrowing ? text.replace(/\b\d(?=\W)/g, '0$&') : text;
    const separated = separate(padded.replace(/\D/g, ''));
    return isGrowing ? separated : separated.replace(/\/$/, '');
  };

const closeFirst = (digits: string) => digits.replace(/^\d\d/, '$&/');

export const convertToYYMMFormat = converter(closeFirst);
export const convertToDDMMYYYYFormat = converter((digits) =>
  closeFirst(digits).replace(/\/\d\d/, '$&/'),
);

/** The last part takes all that is left, so the length of a year makes no difference. */
export const dateConverters: Readonly<Record<DateFormatter, Converter>> = {
  DD_MM: convertToYYMMFormat,
  DD_MM_YY: convertToDDMMYYYYFormat,
  DD_MM_YYYY: convertToDDMMYYYYFormat,
  MM_YY: convertToYYMMFormat,
  MM_YYYY: convertToYYMMFormat,
};

/**
 * What the box shows after a change of its text: the former text if the change is refused. A text
 * that became shorter was either cut or pasted over. `caret` tells which: it stands at the end of a
 * pasted text.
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
    // Further right it ends neither a day nor a month.
    now.indexOf('/') < 6;
  // Whatever a server has put there can be deleted.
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

/** Parts that the layout lacks, or that aren't typed in full, have a value that is always valid. */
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

/** Below 0 when the first day is the earlier one, 0 when both are the same. */
export const compareDateWithoutTime = (one: CalendarDate, other: CalendarDate): number =>
  one.year - other.year || one.month - other.month || one.day - other.day;

export interface DateRules {
  label?: string;
  dateFormat: DateFormatter;
  /** DD/MM/YYYY, whatever the layout. */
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

/** What is wrong with a typed date. The text of a server's rule may be empty. */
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

/** Reads a bound. One that is no date, or is shorter than what is typed, doesn't count. */
function parseDate(text: string | undefined, layout: DateFormatter): CalendarDate | undefined {
  if (typeof text !== 'string' || text.length < layout.length) {
    return undefined;
  }
  const [day = NaN, month = NaN, shortYear = NaN] = text.split('/').map(Number);
  const year = shortYear < 100 ? 2000 + shortYear : shortYear;
  return isValidDate(day, month, year) ? { day, month, year } : undefined;
}
