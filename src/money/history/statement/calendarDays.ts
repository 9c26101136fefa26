import { monthNames } from '@/platform/time/dates';

/** An ISO date such as "2026-12-21". Days can be compared as texts. */
export type Day = string;

/** A range of days, including both ends. Without `last`, it is a single day. */
export interface DayRange {
  first: Day;
  last?: Day;
}

/**
 * The first tap sets one end of the range, the second sets the other, and the third starts again.
 */
export function tapDay(range: DayRange | undefined, day: Day): DayRange {
  if (!range || range.last) {
    return { first: day };
  }
  const { first } = range;
  return day < first ? { first: day, last: first } : { first, last: day };
}

/** Returns the range, or undefined if the calendar doesn't offer all of its days. */
export function offeredRange(
  range: DayRange | undefined,
  earliest: Day,
  latest: Day,
): DayRange | undefined {
  return range && range.first >= earliest && (range.last ?? range.first) <= latest
    ? range
    : undefined;
}

/** Returns how a day is marked, or undefined if it is outside of the range. */
export function markOf(range: DayRange | undefined, day: Day): DayMark | undefined {
  if (!range) {
    return undefined;
  }
  const { first, last = first } = range;
  if (day < first || day > last) {
    return undefined;
  }
  if (first === last) {
    return 'ONLY';
  }
  return day === first ? 'FIRST' : day === last ? 'LAST' : 'BETWEEN';
}
export type DayMark = 'ONLY' | 'FIRST' | 'BETWEEN' | 'LAST';

/**
 * The name of a month, or a week from Sunday to Saturday. Days that belong to other months are
 * undefined.
 */
export type CalendarRow =
  | { title: string; days?: undefined }
  | { title?: undefined; days: readonly (Day | undefined)[] };

/**
 * Nobody scrolls back further than this. Without a limit, a damaged date from the server could make
 * a list of thousands of years.
 */
const MAX_MONTHS = 1_200;

/**
 * Returns the rows of all months from the first day's to the last day's. The month of the last day
 * is always included.
 */
export function calendarRows(first: Day, last: Day): CalendarRow[] {
  const months: CalendarRow[][] = [];
  const month = new Date(`${monthOf(last)}-01`);
  do {
    const title = `${monthNames[month.getUTCMonth()]} ${month.getUTCFullYear()}`;
    months.unshift([{ title }, ...weeksOf(month)]);
    month.setUTCMonth(month.getUTCMonth() - 1);
  } while (dayOf(month) >= monthOf(first) && months.length < MAX_MONTHS);
  return months.flat();
}

const monthOf = (day: Day) => day.slice(0, 'yyyy-mm'.length);

function weeksOf(month: Date): CalendarRow[] {
  const days: (Day | undefined)[] = Array.from({ length: month.getUTCDay() });
  const day = new Date(month);
  while (day.getUTCMonth() === month.getUTCMonth()) {
    days.push(dayOf(day));
    day.setUTCDate(day.getUTCDate() + 1);
  }
  return Array.from({ length: Math.ceil(days.length / 7) }, (_, week) => ({
    days: Array.from({ length: 7 }, (_day, column) => days[week * 7 + column]),
  }));
}

/** Returns the UTC day of a time. */
export function dayOf(time: number | Date): Day {
  return new Date(time).toISOString().slice(0, 'yyyy-mm-dd'.length);
}

/** Returns the server's text if it is a valid day. */
export function readDay(text: unknown): Day | undefined {
  const time = typeof text === 'string' ? Date.parse(text) : NaN;
  // Some engines read 31 February as a day in March.
  return !Number.isNaN(time) && dayOf(time) === text ? text : undefined;
}

/** Formats a day as "21 December 2026", or with `monthNamesShort` as "21 Dec 2026". */
export function formatDay(day: Day, months: readonly string[] = monthNames): string {
  const [year, month, date] = day.split('-').map(Number);
  return `${date} ${months[Number(month) - 1]} ${year}`;
}
