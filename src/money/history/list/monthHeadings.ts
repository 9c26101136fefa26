import { formatEpochToCustomMonthYear } from '@/platform/time/dates';
import type { HistoryRow } from './HistoryRow';

/** The heading above the payments of a month. */
export interface MonthHeader {
  title: string;
}

/** Adds a heading for each month to the payments, which must be sorted from newest to oldest. */
export function formatTxnList(rows: readonly HistoryRow[]): (HistoryRow | MonthHeader)[] {
  const titles = new Set<string>();
  let month = { title: '', start: 0, end: 0 };
  return rows.flatMap((row) => {
    const time = row.epochTimestamp ?? 0;
    // Computing the month of every row would be slow: there can be thousands, and this runs again
    // whenever some are added.
    if (time < month.start || time >= month.end) {
      month = monthOf(time);
    }
    if (titles.has(month.title)) {
      return row;
    }
    titles.add(month.title);
    return [{ title: month.title }, row];
  });
}

function monthOf(time: number) {
  const date = new Date(time);
  const startOf = (month: number) => new Date(date.getFullYear(), month, 1).getTime();
  return {
    title: formatEpochToCustomMonthYear(time),
    start: startOf(date.getMonth()),
    end: startOf(date.getMonth() + 1),
  };
}
