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

/** Which part of the range a day is, if any. */
export function markOf(range: DayRange | undefined, day: Day): DayMark | undefined {
  const { first, last = first } = range ?? {};
  if (first === undefined || last === undefined || day < first || day > last) {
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

/** The whole months that hold the days from the first to the last. */
export function calendarRows(first: Day, last: Day): CalendarRow[] {
  const rows: CalendarRow[] = [];
  const month = new Date(`${first.slice(0, 'yyyy-mm'.length)}-01`);
  while (dayOf(month) <= last) {
    rows.push({ title: `${monthNames[month.getUTCMonth()]} ${month.getUTCFullYear()}` });
    rows.push(...weeksOf(month));
    month.setUTCMonth(month.getUTCMonth() + 1);
  }
  return rows;
}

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
  const time = typeof text === 'string' && /^\d{4}-\d\d-\d\d$/.test(text) ? Date.parse(text) : NaN;
  // Some engines take 31 February for a day of March.
  return Number.isNaN(time) || dayOf(time) !== text ? undefined : dayOf(time);
}

/** As "21 December 2026", or as "21 Dec 2026" where room is short. */
export function nameOfDay(day: Day, months: readonly string[] = monthNames): string {
  const [year, month, date] = day.split('-').map(Number);
  return `${date} ${months[Number(month) - 1]} ${year}`;
}
