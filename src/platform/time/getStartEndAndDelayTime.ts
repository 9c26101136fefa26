import { now } from '@/platform/chance/chance';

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
