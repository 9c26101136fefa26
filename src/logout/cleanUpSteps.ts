/** A part of the clean-up. What it fails to do is reported, and done before the next user signs in. */
export interface CleanUpStep {
  name: string;
  run: () => unknown;
}

const memory: CleanUpStep[] = [];

/** A store that keeps data of the user in memory says how to forget it. */
export function whenUserLeaves(name: string, forget: () => void): void {
  memory.push({ name, run: forget });
}

export const memorySteps: readonly CleanUpStep[] = memory;
