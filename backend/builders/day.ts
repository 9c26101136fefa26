const timeZone = 'Asia/Kolkata';
const short = new Intl.DateTimeFormat('en-IN', { day: 'numeric', month: 'short', timeZone });
const long = new Intl.DateTimeFormat('en-IN', { dateStyle: 'medium', timeZone });

const HALF_A_YEAR = 182 * 24 * 60 * 60_000;

const iso = new Intl.DateTimeFormat('en-CA', { dateStyle: 'short', timeZone });

/** Writes a date as the app's calendar reads it, such as "2026-12-28". */
export const isoDayOf = (time: number): string => iso.format(time);

/** Writes a date with its year, such as "28 Dec 2026". */
export const fullDayOf = (time: number): string => long.format(time);

/** Writes a date such as "28 Dec". Dates more than half a year away include the year. */
export function dayOf(time: number): string {
  return Math.abs(time - Date.now()) < HALF_A_YEAR ? short.format(time) : fullDayOf(time);
}
