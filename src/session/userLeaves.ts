import { createTurns } from '@/platform/async';

/** Runs clean-ups one after another. A login waits until the data of the last user is deleted. */
export const cleanUpInTurn = createTurns();

/** Waits until no clean-up is running. */
export const whenForgotten = (): Promise<void> => cleanUpInTurn(async () => undefined);

const leaveListeners: (() => void)[] = [];

/** Registers a function that deletes the user's data from memory. Each clean-up ends with it. */
export function whenUserLeaves(forgetInMemory: () => void): void {
  leaveListeners.push(forgetInMemory);
}

/** Calls all functions that `whenUserLeaves` has registered. */
export function forgetUserInMemory(): void {
  leaveListeners.forEach((forgetInMemory) => forgetInMemory());
}
