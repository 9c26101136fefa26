import { monthNames } from './monthAndDayNames';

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
