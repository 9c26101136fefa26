/*
 * Checks the calendar's day logic without drawing anything: how taps form a range, how days are
 * marked and limited, how months become rows, and how dates from the server are read. The tests of
 * ranges use short texts such as "02" in place of whole dates, which works because those functions
 * only compare days as texts.
 */
import { calendarRows, markOf, offeredRange, readDay, tapDay, type DayRange } from './calendarDays';

const marksAfter = (...taps: string[]) => {
  // Starts without a range and hands each result to the next tap. Taps on 02, 04 and 03 give 02
  // alone, then 02 to 04, then 03 alone.
  const range = taps.reduce<DayRange | undefined>(tapDay, undefined);
  return ['01', '02', '03', '04', '05'].map((day) => markOf(range, day) ?? '-').join(' ');
};

test.each([
  [[], '- - - - -'],
  [['02'], '- ONLY - - -'],
  [['02', '04'], '- FIRST BETWEEN LAST -'],
  [['04', '02'], '- FIRST BETWEEN LAST -'],
  [['02', '02'], '- ONLY - - -'],
  [['02', '04', '03'], '- - ONLY - -'],
  [['02', '02', '03'], '- - ONLY - -'],
  [['02', '04', '05', '01'], 'FIRST BETWEEN BETWEEN BETWEEN LAST'],
])('taps on %j mark %s', (taps, marks) => {
  expect(marksAfter(...taps)).toBe(marks);
});

// Both limits belong to the offered days. A range that crosses one of them is refused as a whole,
// not shortened: 01 to 03 gives undefined, although 02 and 03 are offered.
test.each([
  [{ first: '02' }, true],
  [{ first: '04' }, true],
  [{ first: '02', last: '04' }, true],
  [{ first: '01' }, false],
  [{ first: '05' }, false],
  [{ first: '01', last: '03' }, false],
  [{ first: '03', last: '05' }, false],
])('with the limits 02 and 04, the range %j is offered: %j', (range, isOffered) => {
  expect(offeredRange(range, '02', '04')).toBe(isOffered ? range : undefined);
});

test('a calendar shows whole months, each with its own first week', () => {
  // A row has either a title or days. The last two characters of a day are its date, and "--"
  // marks a column that belongs to another month.
  const rows = calendarRows('2023-12-31', '2024-02-01').map(
    ({ title, days }) => title ?? days.map((day) => day?.slice(-2) ?? '--').join(' '),
  );
  expect(rows).toEqual([
    'December 2023',
    '-- -- -- -- -- 01 02',
    '03 04 05 06 07 08 09',
    '10 11 12 13 14 15 16',
    '17 18 19 20 21 22 23',
    '24 25 26 27 28 29 30',
    '31 -- -- -- -- -- --',
    'January 2024',
    '-- 01 02 03 04 05 06',
    '07 08 09 10 11 12 13',
    '14 15 16 17 18 19 20',
    '21 22 23 24 25 26 27',
    '28 29 30 31 -- -- --',
    'February 2024',
    '-- -- -- -- 01 02 03',
    '04 05 06 07 08 09 10',
    '11 12 13 14 15 16 17',
    '18 19 20 21 22 23 24',
    '25 26 27 28 29 -- --',
  ]);
});

// Months are counted back from the last one. In the first case the last day is before the first,
// but its month is still shown. In the second, 1,200 months up to December 2026 reach back only to
// January 1927, not to the year 1.
test.each([
  ['2026-12-20', '2026-10-10', 1, 'October 2026'],
  ['0001-01-01', '2026-12-23', 1_200, 'December 2026'],
  ['2025-01-01', '9999-12-31', 1_200, 'December 9999'],
])('a calendar from %s to %s has %i months up to %s', (first, last, count, latest) => {
  const titles = calendarRows(first, last).flatMap(({ title }) => title ?? []);
  expect(titles).toHaveLength(count);
  expect(titles.at(-1)).toBe(latest);
});

// A text counts as a day only if formatting the parsed time gives the same text again. That
// refuses 29 February 2023 even where the engine reads it as 1 March.
test.each([
  ['2024-02-29', '2024-02-29'],
  ['2023-02-29', undefined],
  ['2023-13-01', undefined],
  ['1 May 2023', undefined],
  [20230501, undefined],
  [null, undefined],
])('the value %j from the server is read as the day %j', (text, day) => {
  expect(readDay(text)).toBe(day);
});
