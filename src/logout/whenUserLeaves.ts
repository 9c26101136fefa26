const listeners: (() => void)[] = [];

/** A store that keeps data of the user in memory says how to forget it. */
export function whenUserLeaves(forget: () => void): void {
  listeners.push(forget);
}

export function emptyMemory(): void {
  listeners.forEach((forget) => forget());
}
