import { now } from '@/platform/chance';

const MINUTE = 60_000;
const INDIA_OFFSET = 330;

/** The phone's wall-clock time with its offset from UTC, for wallet credentials. */
export function getCurrentTimestamp(): string {
  const instant = now();
  const offset = -new Date(instant).getTimezoneOffset();
  const sign = offset < 0 ? '-' : '+';
  const hours = twoDigits(Math.floor(Math.abs(offset) / 60));
  const minutes = twoDigits(Math.abs(offset) % 60);
  return `${wallClock(instant, offset)}${sign}${hours}:${minutes}`;
}

/** India time in whole seconds, whatever zone the phone is set to, for payment credentials. */
export function getCurrentTimestampIST(): string {
  return `${wallClock(now(), INDIA_OFFSET).slice(0, -'.000'.length)}+05:30`;
}

/** Date and time that a clock shows so many minutes east of UTC. */
function wallClock(instant: number, offset: number): string {
  return new Date(instant + offset * MINUTE).toISOString().slice(0, -'Z'.length);
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

/** The current local date and time in the platform's long form. */
export function getCurrTSString(): string {
  return new Date(now()).toString();
}

/** What events tell about how long a call took; `delay` is in seconds. */
export function getStartEndAndDelayTime(start: number, end: number) {
  return {
    st: new Date(start).toString(),
    et: new Date(end).toString(),
    delay: ((end - start) / 1000).toFixed(2),
  };
}
