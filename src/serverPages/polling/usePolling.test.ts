import { startPolling } from './usePolling';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Ticks that take so long, each noted with the time at which it starts. */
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
  ['counts the interval from start to start', [500, 3000], [0, 3000, 6000]],
  ['never lets ticks overlap', [3500, 3000], [0, 3700]],
  ['pauses a little without an interval', [2000], [0, 2200, 4400, 6600]],
  ['takes a text for no interval', [3000, '9'], [0, 3200, 6400]],
  ['ends with its time, once', [0, 3000, 4000], [0, 3000, 'OVER']],
  ['may have less time than one interval', [0, 9000, 10], [0, 'OVER']],
  ['ends also while a tick is never answered', [99_000, 100, 5000], [0, 'OVER']],
] as const)('polling %s', async (_, [duration, interval, threshold], expected) => {
  const { at, stop } = polling(duration, interval, threshold);
  await jest.advanceTimersByTimeAsync(6999);
  stop();
  expect(at).toEqual(expected);
});

test('polling that is ended does nothing more', async () => {
  const { at, stop } = polling(500, 1000, 5000);
  await jest.advanceTimersByTimeAsync(1200);
  stop();
  await jest.advanceTimersByTimeAsync(9000);
  expect(at).toEqual([0, 1000]);
  expect(jest.getTimerCount()).toBe(0);
});

test('a tick that fails is the last one, and the time goes on', async () => {
  const complaint = jest.spyOn(console, 'error').mockImplementation();
  const tick = jest.fn().mockRejectedValue(new Error('damaged'));
  const onThreshold = jest.fn();
  startPolling({ tick, interval: 100, threshold: 1000, onThreshold });
  await jest.advanceTimersByTimeAsync(2000);
  expect([tick, onThreshold, complaint].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1]);
  complaint.mockRestore();
});

test('a clock that is set back does not hold up the next tick', async () => {
  const { at, stop } = polling(100, 1000);
  jest.setSystemTime(Date.now() - 3_600_000);
  await jest.advanceTimersByTimeAsync(1200);
  stop();
  expect(at).toHaveLength(2);
});
