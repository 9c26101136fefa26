/**
 * Makes every timer of `least` milliseconds or more run two seconds late, until the returned
 * function is called. On a busy machine a test's own steps take longer than a finger or a server
 * does. Without this, the app could stop waiting for them, or go on by itself in the middle of a
 * test.
 *
 * This runs in the page: pass it to `page.evaluateHandle` or `page.addInitScript`.
 */
export function slowTimers(least: number): () => void {
  const inTime = setTimeout;
  window.setTimeout = ((run: () => void, delay = 0) =>
    inTime(run, delay < least ? delay : delay + 2000)) as typeof inTime;
  return () => {
    window.setTimeout = inTime;
  };
}
