/**
 * Runs in the page. On a busy machine a test's own steps take longer than a finger or a server does,
 * and the page may stop waiting for them. With this it waits longer, until the answer is called.
 */
export function slowTimers(): () => void {
  const inTime = setTimeout;
  window.setTimeout = ((run: () => void, delay = 0) =>
    inTime(run, delay < 100 ? delay : delay + 2000)) as typeof inTime;
  return () => {
    window.setTimeout = inTime;
  };
}
