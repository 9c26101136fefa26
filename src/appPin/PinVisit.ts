import type { RunAction } from '@/actions/ActionHandler';
import type { Action } from '@/network/wire/Action';

/** One visit of a PIN page, which begins with all attempts. */
export interface PinVisit {
  /** The coming one included. */
  attemptsLeft: number;
  isOnline: boolean;
  /** What the user came from, and goes on to once the PIN is settled. */
  retAction?: Action;
  navigationMode?: string;
  handler: RunAction;
}

/** Why the user stays on the page. */
export interface PinRefusal {
  /** None when the page just stays as it is. */
  error?: string;
  attemptsLeft: number;
}

/** Nothing when the user has gone on. */
export type SubmitPin = (pin: string, visit: PinVisit) => Promise<PinRefusal | undefined>;
