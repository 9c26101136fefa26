import { startPolling } from './usePolling';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Starts polling with ticks of this duration. `at` lists their start times and the time limit. */
function polling(duration: number, interval?: unknown, threshold?: number) {
  const begin = Date.now();
  const at: (number | 'OVER')[] = [];
  const stop = startPolling({
    tick: async () => {
      at.push(Date.now() - begin);
      await new Promise((resolve) => setTimeout(resolve, duration));
    },
    interval: interval as number,
    threshold,
    onThreshold: () => at.push('OVER'),
  });
  return { at, stop };
}

test.each([
  ['measures the interval from the start of one tick to the next', [500, 3000], [0, 3000, 6000]],
  ['waits for a slow tick before it starts another one', [3500, 3000], [0, 3700]],
  ['pauses briefly between ticks without an interval', [2000], [0, 2200, 4400, 6600]],
  ['ignores an interval that isn’t a number', [3000, '9'], [0, 3200, 6400]],
  ['ends once, at its time limit', [0, 3000, 4000], [0, 3000, 'OVER']],
  ['can have a time limit that is shorter than its interval', [0, 9000, 10], [0, 'OVER']],
  ['ends at its time limit even if a tick never ends', [99_000, 100, 5000], [0, 'OVER']],
] as const)('polling %s', async (_, [duration, interval, threshold], expected) => {
  const { at, stop } = polling(duration, interval, threshold);
  await jest.advanceTimersByTimeAsync(6999);
  stop();
  expect(at).toEqual(expected);
});

test('polling that was stopped runs no further ticks and leaves no timer', async () => {
  const { at, stop } = polling(500, 1000, 5000);
  await jest.advanceTimersByTimeAsync(1200);
  stop();
  await jest.advanceTimersByTimeAsync(9000);
  expect(at).toEqual([0, 1000]);
  expect(jest.getTimerCount()).toBe(0);
});

test('after a failed tick there are no others, and the time limit still holds', async () => {
  const complaint = jest.spyOn(console, 'error').mockImplementation();
  const tick = jest.fn().mockRejectedValue(new Error('damaged'));
  const onThreshold = jest.fn();
  startPolling({ tick, interval: 100, threshold: 1000, onThreshold });
  await jest.advanceTimersByTimeAsync(2000);
  expect([tick, onThreshold, complaint].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  complaint.mockRestore();
});

test('setting the clock back doesn’t delay the next tick', async () => {
  const { at, stop } = polling(100, 1000);
  jest.setSystemTime(Date.now() - 3_600_000);
  await jest.advanceTimersByTimeAsync(1200);
  stop();
  expect(at).toHaveLength(2);
});
