import { now } from '@/platform/chance/chance';
import { monthNames, monthNamesShort } from './monthAndDayNames';

/** Anything that a date can be made of: epoch milliseconds, ISO text or a date. */
export type Time = number | string | Date;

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
