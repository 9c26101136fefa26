import { now } from '@/platform/chance';

const MINUTE = 60_000;
const INDIA_OFFSET = 330;

/** The phone's local time with its offset from UTC, for the credentials of the UPI Lite wallet. */
export function getCurrentTimestamp(): string {
  const instant = now();
  const offset = -new Date(instant).getTimezoneOffset();
  const sign = offset < 0 ? '-' : '+';
  const hours = twoDigits(Math.floor(Math.abs(offset) / 60));
  const minutes = twoDigits(Math.abs(offset) % 60);
  return `${localTime(instant, offset)}${sign}${hours}:${minutes}`;
}

/** The time in India in whole seconds, for payment credentials. The phone's zone doesn't matter. */
export function getCurrentTimestampIST(): string {
  return `${localTime(now(), INDIA_OFFSET).slice(0, -'.000'.length)}+05:30`;
}

/** The date and time in a zone that is `offset` minutes ahead of UTC. */
function localTime(instant: number, offset: number): string {
  return new Date(instant + offset * MINUTE).toISOString().slice(0, -'Z'.length);
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

/** The current local date and time in the platform's long form. */
export function getCurrTSString(): string {
  return new Date(now()).toString();
}

/** The start, the end and the duration of a call, as events report them. `delay` is in seconds. */
export function getStartEndAndDelayTime(start: number, end: number) {
  return {
    st: new Date(start).toString(),
    et: new Date(end).toString(),
    delay: ((end - start) / 1000).toFixed(2),
  };
}
