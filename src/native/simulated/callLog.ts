/*
 * Records native calls in memory and announces each new entry to listeners, after masking the
 * arguments at the positions in `secrets`.
 */
import { now } from '@/platform/chance/chance';
import { createSignal } from './signal';

export interface LoggedCall {
  module: string;
  call: string;
  args: unknown[];
  /** Epoch milliseconds. */
  time: number;
}

const MOST_CALLS = 1000;
const HIDDEN = '•••';

/** The native calls of this run, oldest first. */
export const callLog: LoggedCall[] = [];
export const whenCalled = createSignal<LoggedCall>();

export function logCall(module: string, call: string, args: unknown[], secrets: number[] = []) {
  const shown = args.map((argument, position) => (secrets.includes(position) ? HIDDEN : argument));
  const entry = { module, call, args: shown, time: now() };
  callLog.push(entry);
  // With 1001 entries, this removes the oldest. Below the limit the count is negative, which
  // `splice` treats as 0.
  callLog.splice(0, callLog.length - MOST_CALLS);
  whenCalled.send(entry);
}
