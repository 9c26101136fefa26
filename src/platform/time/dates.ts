import { now } from '@/platform/chance';

/** Anything that a date can be made of: epoch milliseconds, ISO text or a date. */
type Time = number | string | Date;

const DAY = 86_400_000;

export function getISOStringFromEpoch(milliseconds: number): string {
  return new Date(milliseconds).toISOString();
}

/** Not a number for a text that is no date. */
export function getEpochFromISOString(text: string): number {
  return Date.parse(text);
}

export function convertDateFormatToTimestamp(text: string): Date {
  return new Date(text);
}

/** The current instant in UTC. */
export function getLocalISOString(): string {
  return getISOStringFromEpoch(now());
}

export function getPreviousDay(time: Time): string {
  return getISOStringFromEpoch(new Date(time).getTime() - DAY);
}

/** The date as the phone's calendar has it. */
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

// A day that the target month lacks runs on into the next month.

/** Counted in the phone's calendar. */
export function decreaseTimestampByMonths(date: Date, months: number): Date {
  const earlier = new Date(date);
  earlier.setMonth(date.getMonth() - months);
  return earlier;
}

/** Counted in UTC, as is its counterpart below. */
export function increaseISOStringByMonths(time: Time, months: number): string {
  const date = new Date(time);
  date.setUTCMonth(date.getUTCMonth() + months);
  return date.toISOString();
}

export function decreaseISOStringByMonths(time: Time, months: number): string {
  return increaseISOStringByMonths(time, -months);
}

/** Whether now lies between the two, both included. */
export function isDateInRange(start: Time, end: Time): boolean {
  return new Date(start).getTime() <= now() && now() <= new Date(end).getTime();
}

export function checkIfDateIsGreater(date: Time, other: Time): boolean {
  return new Date(date).getTime() > new Date(other).getTime();
}

/** Title of a month, as "January '25". */
export function formatEpochToCustomMonthYear(milliseconds: number): string {
  const date = new Date(milliseconds);
  return `${monthNames[date.getMonth()]} '${twoDigitYear(date)}`;
}

/** Date of a transaction, as "05 January ‘25": its mark is the typographic one. */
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
