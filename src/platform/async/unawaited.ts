/**
 * Starts what nobody waits for and drops its failure, early or late: reporting must neither break
 * nor hold up what is reported on.
 */
export function unawaited(start: () => unknown): void {
  void run(start);
}

async function run(start: () => unknown): Promise<void> {
  try {
    await start();
  } catch {
    // The outside services have no one to report their own failures to.
  }
}
