import { createTurns } from '@/platform/async';

/** The steps that forget a user run one at a time; whoever signs in meanwhile waits for their end. */
export const forgetInTurn = createTurns();

/** Ends once nobody is being forgotten. */
export const whenForgotten = (): Promise<void> => forgetInTurn(async () => undefined);

const listeners: (() => void)[] = [];

/** A store that keeps data of the user in memory says here how to forget it. */
export function whenUserLeaves(forgetInMemory: () => void): void {
  listeners.push(forgetInMemory);
}

/** Empties all of these stores. */
export function forgetUserInMemory(): void {
  listeners.forEach((forgetInMemory) => forgetInMemory());
}
