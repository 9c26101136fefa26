/**
 * Runs in the page. On a busy machine a test's own steps take longer than a finger or a server does,
 * and the page may stop waiting for them. With this, a wait of so many milliseconds or more takes
 * longer, until the answer is called.
 */
export function slowTimers(least: number): () => void {
  const inTime = setTimeout;
  window.setTimeout = ((run: () => void, delay = 0) =>
    inTime(run, delay < least ? delay : delay + 2000)) as typeof inTime;
  return () => {
    window.setTimeout = inTime;
  };
}
