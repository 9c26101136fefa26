/*
 * Drives the countdown hook on a fake clock, with a simulated native module that raises the stop
 * event. Ticks advance timers and clock together, while time away moves only the clock, which is
 * how the tests tell the two kinds of countdown apart.
 */
import { act, renderHook } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { useTimer } from './useTimer';

const MINUTE = 60_000;

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
});
afterEach(() => {
  jest.useRealTimers();
});

const tick = (count = 1) => act(async () => jest.advanceTimersByTime(count * 1000));

/** The app is away, and no timer runs, for so long. */
async function stayAway(milliseconds: number) {
  await act(async () => {
    phone.raise('ActivityStateModule', 'ActivityStopEvent');
    // Moves the clock without firing the interval, as when the app is suspended.
    jest.setSystemTime(Date.now() + milliseconds);
  });
}

test('a countdown to an end takes off the time that the app was away', async () => {
  const { result } = await renderHook(() => useTimer({ endTime: Date.now() + MINUTE }));
  expect(result.current.timer).toBe(MINUTE);
  await tick(10);
  await stayAway(29_000);
  // The first tick after the return takes off the 29 s away plus its own second: 50,000 - 30,000 =
  // 20,000.
  await tick();
  expect(result.current.timer).toBe(20_000);
  await tick();
  expect(result.current.timer).toBe(19_000);
});

test('a countdown of remaining time only counts its ticks, and on below 0', async () => {
  // `remainingTime` wins, so `endTime: 5` has no effect and the minute away isn't taken off.
  const { result } = await renderHook(() => useTimer({ remainingTime: 2000, endTime: 5 }));
  await stayAway(MINUTE);
  await tick();
  expect(result.current.timer).toBe(1000);
  await tick(2);
  expect(result.current.timer).toBe(-1000);
});

test('nothing runs on after the view is gone', async () => {
  const start = jest.spyOn(globalThis, 'setInterval');
  const stop = jest.spyOn(globalThis, 'clearInterval');
  const { unmount } = await renderHook(() => useTimer({ endTime: 5000, initialTime: 1000 }));
  expect(phone.modules.ActivityStateModule.state.listeners).toBe(1);
  await unmount();
  expect(phone.modules.ActivityStateModule.state.listeners).toBe(0);
  // The interval that is cleared must be the very one that was started, so its returned id is
  // compared.
  expect(stop).toHaveBeenCalledWith(start.mock.results[0]?.value);
});
