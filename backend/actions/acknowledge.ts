import type { ActionSource } from './ActionSource.ts';

/** For calls that only tell something, or whose answer stands in its headers. */
export const acknowledge: ActionSource = { answer: () => ({ actionSuccess: true }) };
