import { setChance } from '@/platform/chance';
import { inTimeZone } from '@/testing/phoneVariants';
import {
  checkIfDateIsGreater,
  isDateInRange,
  formatEpochToCustomMonthYear,
  formatEpochToDDMMMyy,
  decreaseISOStringByMonths,
  decreaseTimestampByMonths,
  getEpochFromISOString,
  getMonthAndYearFromISOString,
  getPreviousDay,
  increaseISOStringByMonths,
} from './dates';
import { getStartEndAndDelayTime, getCurrentTimestamp, getCurrentTimestampIST } from './timestamps';

const NEW_YEAR = Date.parse('2025-01-01T01:02:03.045Z');

let restore = () => {};
beforeEach(() => {
  restore = setChance({ now: () => NEW_YEAR });
});
afterEach(() => restore());

test.each([
  ['Asia/Kolkata', "January '25", '01 January ‘25', '2025-01-01T06:32:03.045+05:30'],
  ['UTC', "January '25", '01 January ‘25', '2025-01-01T01:02:03.045+00:00'],
  ['America/St_Johns', "December '24", '31 December ‘24', '2024-12-31T21:32:03.045-03:30'],
])('dates use the time zone of the phone: %s', (zone, month, day, timestamp) => {
  inTimeZone(zone, () => {
    expect(formatEpochToCustomMonthYear(NEW_YEAR)).toBe(month);
    expect(formatEpochToDDMMMyy(NEW_YEAR)).toBe(day);
    expect(getCurrentTimestamp()).toBe(timestamp);
    expect(getCurrentTimestampIST()).toBe('2025-01-01T06:32:03+05:30');
  });
});

test('dates are moved by months in the time zone of the phone, and ISO texts in UTC', () => {
  const earlier = decreaseTimestampByMonths(new Date(2025, 2, 31), 1);
  expect([earlier.getMonth(), earlier.getDate()]).toEqual([2, 3]);
  expect(decreaseISOStringByMonths('2024-03-31T20:00:00.000Z', 1)).toBe('2024-03-02T20:00:00.000Z');
  expect(increaseISOStringByMonths('2024-12-31T20:00:00.000Z', 2)).toBe('2025-03-03T20:00:00.000Z');
  expect(getMonthAndYearFromISOString('2025-08-31T20:00:00.000Z')).toEqual({
    year: 2025,
    month: 9,
    monthString: 'September',
    monthStringShort: 'Sept',
    day: 1,
  });
});

test('dates are compared, and the delay of a call is given in seconds', () => {
  expect(getPreviousDay('2025-03-01T00:00:00Z')).toBe('2025-02-28T00:00:00.000Z');
  expect(getEpochFromISOString('no date')).toBeNaN();
  expect(isDateInRange(NEW_YEAR, new Date(NEW_YEAR))).toBe(true);
  expect(isDateInRange(NEW_YEAR + 1, NEW_YEAR + 2)).toBe(false);
  expect(checkIfDateIsGreater(NEW_YEAR, NEW_YEAR)).toBe(false);
  expect(getStartEndAndDelayTime(NEW_YEAR, NEW_YEAR + 1234)).toEqual({
    st: expect.stringMatching(/^Wed Jan 01 2025 06:32:03 GMT\+0530/),
    et: expect.stringMatching(/^Wed Jan 01 2025 06:32:04 GMT\+0530/),
    delay: '1.23',
  });
});
