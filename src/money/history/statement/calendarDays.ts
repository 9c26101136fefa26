import { monthNames } from '@/platform/time/dates';

/** ISO text such as "2026-12-21": days sort as texts. */
export type Day = string;

/** Days from the first to the last. One day alone is both. */
export interface DayRange {
  first: Day;
  last?: Day;
}

/** The first tap marks one end, the second the other, and a third begins anew. */
export function tapDay(range: DayRange | undefined, day: Day): DayRange {
  if (!range || range.last) {
    return { first: day };
  }
  const { first } = range;
  return day < first ? { first: day, last: first } : { first, last: day };
}

/** A range counts as none when the calendar doesn't offer all of its days. */
export function offeredRange(
  range: DayRange | undefined,
  earliest: Day,
  latest: Day,
): DayRange | undefined {
  return range && range.first >= earliest && (range.last ?? range.first) <= latest
    ? range
    : undefined;
}

/** Which part of the range a day is, if any. */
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

/** The name of a month, or seven days from Sunday on, of which other months have some. */
export type CalendarRow =
  | { title: string; days?: undefined }
  | { title?: undefined; days: readonly (Day | undefined)[] };

/** Nobody scrolls further, and a damaged day may lie thousands of years away. */
const MOST_MONTHS = 1_200;

/** The whole months that hold the days from the first to the last: at least the last day's own. */
export function calendarRows(first: Day, last: Day): CalendarRow[] {
  const months: CalendarRow[][] = [];
  const month = new Date(`${monthOf(last)}-01`);
  do {
    const title = `${monthNames[month.getUTCMonth()]} ${month.getUTCFullYear()}`;
    months.unshift([{ title }, ...weeksOf(month)]);
    month.setUTCMonth(month.getUTCMonth() - 1);
  } while (dayOf(month) >= monthOf(first) && months.length < MOST_MONTHS);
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

/** The UTC day of an instant. */
export function dayOf(time: number | Date): Day {
  return new Date(time).toISOString().slice(0, 'yyyy-mm-dd'.length);
}

/** What the server names as a day, if there is such a day. */
export function readDay(text: unknown): Day | undefined {
  const time = typeof text === 'string' ? Date.parse(text) : NaN;
  // Some engines take 31 February for a day of March.
  return !Number.isNaN(time) && dayOf(time) === text ? text : undefined;
}

/** As "21 December 2026", or as "21 Dec 2026" where room is short. */
export function nameOfDay(day: Day, months: readonly string[] = monthNames): string {
  const [year, month, date] = day.split('-').map(Number);
  return `${date} ${months[Number(month) - 1]} ${year}`;
}
