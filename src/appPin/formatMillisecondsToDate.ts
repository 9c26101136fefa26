import { now } from '@/platform/chance/chance';

/** When the app PIN can be entered again, in the words of the phone's language. */
export function formatMillisecondsToDate(time: number): string {
  const date = new Date(time);
  const clock = date.toLocaleTimeString(undefined, { hourCycle: 'h12', timeStyle: 'medium' });
  return date.getDate() === new Date(now()).getDate()
    ? clock
    : `${date.toLocaleDateString()} ${clock}`;
}
