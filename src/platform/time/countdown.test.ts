import { act, renderHook } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { convertMillisecondsToFormat, formatMsToS, useTimer } from './countdown';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
});
afterEach(() => {
  jest.useRealTimers();
});

const tick = (count = 1) => act(async () => jest.advanceTimersByTime(count * 1000));

/**
 * Sends the app to the background for some time. Its timers continue for `secondsRunning`, as on an
 * iPhone, and then stop until the app is back.
 */
async function stayAway(milliseconds: number, secondsRunning = 0) {
  await act(async () => phone.modules.AppStateMonitor.change({ place: 'background' }));
  await tick(secondsRunning);
  await act(async () => {
    jest.setSystemTime(Date.now() + milliseconds - secondsRunning * SECOND);
    phone.modules.AppStateMonitor.change({ place: 'active' });
  });
}

test.each([0, 5])(
  'a countdown to an end time includes the time in the background, if timers ran for %i seconds of it',
  async (secondsRunning) => {
    const { result } = await renderHook(() => useTimer({ endTime: Date.now() + MINUTE }));
    expect(result.current.timer).toBe(MINUTE);
    await tick(10);
    await stayAway(29_000, secondsRunning);
    await tick();
    expect(result.current.timer).toBe(20_000);
    await tick();
    expect(result.current.timer).toBe(19_000);
  },
);

test('a countdown to an end time shows every second even if timers are late', async () => {
  const { result } = await renderHook(() => useTimer({ endTime: Date.now() + MINUTE }));
  const shown = [];
  for (let count = 0; count < 3; count++) {
    jest.setSystemTime(Date.now() + 15);
    await tick();
    shown.push(convertMillisecondsToFormat(result.current.timer, 'HH_MM_SS'));
  }
  expect(shown).toEqual(['59', '58', '57']);
});

test('a countdown of remaining time stops while the app is in the background, and falls below 0', async () => {
  const { result } = await renderHook(() => useTimer({ remainingTime: 2000, endTime: 5 }));
  await stayAway(MINUTE, 5);
  expect(result.current.timer).toBe(2000);
  await tick();
  expect(result.current.timer).toBe(1000);
  await tick(2);
  expect(result.current.timer).toBe(-1000);
});

test('the timer stops when its view is unmounted', async () => {
  const start = jest.spyOn(globalThis, 'setInterval');
  const stop = jest.spyOn(globalThis, 'clearInterval');
  const { unmount } = await renderHook(() => useTimer({ endTime: 5000, initialTime: 1000 }));
  await unmount();
  expect(stop).toHaveBeenCalledWith(start.mock.results[0]?.value);
});

test.each([
  [0, '', '', '00 d :  00 h :  00m : 00s'],
  [-5 * SECOND, '', '', '00 d :  00 h :  00m : 00s'],
  [999, '', '', '00 d :  00 h :  00m : 00s'],
  [5 * SECOND, '05', '05 s', '00 d :  00 h :  00m : 05s'],
  [65 * SECOND, '01:05', '01:05 m', '00 d :  00 h :  01m : 05s'],
  [2 * HOUR + 3 * MINUTE + 4 * SECOND, '02:03:04', '02:03:04 h', '00 d :  02h : 03m : 04s'],
  [DAY + HOUR + MINUTE + SECOND, '01 : 01:01:01', '01 : 01:01:01 h', '01 d :  01h : 01m : 01s'],
  [3 * DAY + 367 * SECOND, '03 : 06:07', '03 : 06:07 m', '03 d :  00 h :  06m : 07s'],
  [12 * DAY + HOUR, '12 :01:00:00', '12 :01:00:00 h', '12 d : 01h : 00m : 00s'],
])(
  '%i ms are written as "%s", "%s" or "%s", depending on the format',
  (duration, plain, withUnit, withUnits) => {
    expect(convertMillisecondsToFormat(duration, 'HH_MM_SS')).toBe(plain);
    expect(convertMillisecondsToFormat(duration, 'hh_ex_mm_ex_ss_ex')).toBe(plain);
    expect(convertMillisecondsToFormat(duration, 'HH_MM_SS_ex')).toBe(withUnit);
    expect(convertMillisecondsToFormat(duration, 'dd_ex_hh_ex_mm_ex_ss_ex')).toBe(withUnits);
  },
);

test('the format hh_mm_ss shows every part', () => {
  expect(convertMillisecondsToFormat(5 * SECOND, 'hh_mm_ss')).toBe('00 : 00 : 00:05');
});

test('formatMsToS rounds up to whole seconds', () => {
  expect([0, 1, 1001, 5000].map(formatMsToS)).toEqual([0, 1, 2, 5]);
});
