import { now } from '@/platform/chance';

/** Epoch milliseconds, an ISO text or a date. */
type Time = number | string | Date;

const DAY = 86_400_000;

export function getISOStringFromEpoch(milliseconds: number): string {
  return new Date(milliseconds).toISOString();
}

/** Returns `NaN` if the text is not a date. */
export function getEpochFromISOString(text: string): number {
  return Date.parse(text);
}

export function convertDateFormatToTimestamp(text: string): Date {
  return new Date(text);
}

/** The current time, in UTC despite the name of this function. */
export function getLocalISOString(): string {
  return getISOStringFromEpoch(now());
}

export function getPreviousDay(time: Time): string {
  return getISOStringFromEpoch(new Date(time).getTime() - DAY);
}

/** The parts of a date in the phone's time zone. */
export function getMonthAndYearFromISOString(time: Time) {
  const date = new Date(time);
  const month = date.getMonth();
  return {
    year: date.getFullYear(),
    month: month + 1,
    monthString: monthNames[month],
    monthStringShort: monthNamesShort[month],
    day: date.getDate(),
  };
}

// In the next three functions, a day that doesn't exist in the new month becomes a day of the month
// after it. One month before 31 March is 3 March in most years.

/** Counts the months in the phone's time zone. */
export function decreaseTimestampByMonths(date: Date, months: number): Date {
  const earlier = new Date(date);
  earlier.setMonth(date.getMonth() - months);
  return earlier;
}

/** Counts the months in UTC, as `decreaseISOStringByMonths` does. */
export function increaseISOStringByMonths(time: Time, months: number): string {
  const date = new Date(time);
  date.setUTCMonth(date.getUTCMonth() + months);
  return date.toISOString();
}

export function decreaseISOStringByMonths(time: Time, months: number): string {
  return increaseISOStringByMonths(time, -months);
}

/** Whether the current time lies between `start` and `end`, both included. */
export function isDateInRange(start: Time, end: Time): boolean {
  return new Date(start).getTime() <= now() && now() <= new Date(end).getTime();
}

export function checkIfDateIsGreater(date: Time, other: Time): boolean {
  return new Date(date).getTime() > new Date(other).getTime();
}

/** The title of a month, such as "January '25". */
export function formatEpochToCustomMonthYear(milliseconds: number): string {
  const date = new Date(milliseconds);
  return `${monthNames[date.getMonth()]} '${twoDigitYear(date)}`;
}

/** The date of a transaction, such as "05 January ‘25", with a typographic quotation mark. */
export function formatEpochToDDMMMyy(milliseconds: number): string {
  const date = new Date(milliseconds);
  const day = String(date.getDate()).padStart(2, '0');
  return `${day} ${monthNames[date.getMonth()]} ‘${twoDigitYear(date)}`;
}

function twoDigitYear(date: Date): string {
  return String(date.getFullYear()).slice(-2);
}

export const monthNames = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const;

export const monthNamesShort = [
  'Jan',
  'Feb',
  'Mar',
  'Apr',
  'May',
  'June',
  'July',
  'Aug',
  'Sept',
  'Oct',
  'Nov',
  'Dec',
] as const;

export const dayNames = [
  'Sunday',
  'Monday',
  'Tuesday',
  'Wednesday',
  'Thursday',
  'Friday',
  'Saturday',
] as const;

export const dayNamesShort = ['Su', 'Mo', 'Tu', 'We', 'Th', 'Fr', 'Sat'] as const;
