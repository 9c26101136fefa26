import { createTurns } from '@/platform/async';

/** Runs clean-ups one after another. A login waits until the data of the last user is deleted. */
export const cleanUpInTurn = createTurns();

/** Waits until no clean-up is running. */
export const whenForgotten = (): Promise<void> => cleanUpInTurn(async () => undefined);

const leaveListeners: (() => void)[] = [];

/** A store that keeps data of the user in memory says how to forget it. */
export function whenUserLeaves(forgetInMemory: () => void): void {
  leaveListeners.push(forgetInMemory);
}

/** Makes every such store forget the user. */
export function forgetUserInMemory(): void {
  leaveListeners.forEach((forgetInMemory) => forgetInMemory());
}
