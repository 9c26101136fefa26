/*
 * Runs the speed test against a fake `fetch` under fake timers, and checks the verdict, the stored
 * speed and the rule for weak connections. The fake clock also feeds the speed's calculation, so
 * the expected speeds are exact.
 */
import { ConnectivityManager } from './ConnectivityManager';

const KB = 1024;

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  // The speed lives on the shared object, so one case's result would show up in the next, which
  // may expect 0.
  ConnectivityManager.currentNetworkSpeed = 0;
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** Makes the server of the test file answer after `delay` milliseconds. */
function serve(delay: number, respond: () => Response) {
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    await new Promise((resolve) => setTimeout(resolve, delay));
    return respond();
  });
}
const file = (bytes?: number, status = 200) =>
  new Response('x', { status, headers: bytes ? { 'content-length': String(bytes) } : {} });

test.each([
  ['a quick download shows that the network is fast', 1500, () => file(30 * KB), false, 20],
  ['a slow download shows that the network is slow', 4000, () => file(30 * KB), true, 7.5],
  ['a download of unknown size tells no speed', 1500, () => file(), false, 0],
  ['a missing file tells no speed', 1500, () => file(30 * KB, 404), false, 0],
  [
    'a download that fails quickly does not count as slow',
    10,
    () => Response.error().json() as never,
    false,
    0,
  ],
])('%s', async (_, delay, respond, isSlow, speed) => {
  serve(delay, respond);
  const test = ConnectivityManager.isNetworkSlow({ fetchUrl: 'file', thresholdTime: 3000 });
  // This is exactly the threshold: the download of 4000 ms is still running and counts as slow.
  await jest.advanceTimersByTimeAsync(3000);
  expect(await test).toBe(isSlow);
  // The slow download isn't stopped by the verdict. It ends at 4000 ms and still stores its speed:
  // 30 KB in 4 seconds is 7.5.
  await jest.advanceTimersByTimeAsync(1000);
  expect(ConnectivityManager.currentNetworkSpeed).toBe(speed);
  expect(fetch).toHaveBeenCalledWith('file', { headers: { 'Cache-Control': 'no-cache' } });
});

test.each([
  ['cellular', '2g', true],
  ['cellular', '3g', false],
  ['cellular', null, false],
  ['wifi', '2g', false],
])('a %s connection of generation %s is weak: %s', (type, cellularGeneration, isWeak) => {
  const record = { isConnected: true, type, details: { cellularGeneration } };
  expect(ConnectivityManager.isWeakConnection(record)).toBe(isWeak);
});
