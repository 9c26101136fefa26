import { setChance } from '@/platform/chance/chance';
import { isInPage, recall, remember } from './phoneMemory';

const KEY = 'clock';

let shift = recall(KEY, 0);

/** Milliseconds by which the phone's clock is ahead. */
export const clockShift = () => shift;

export function shiftClock(milliseconds: number): void {
  shift = milliseconds;
  remember(KEY, milliseconds);
}

if (isInPage) {
  setChance({ now: () => Date.now() + shift });
}
