import { nearestTitle } from './stripRules';

const widths = [50, 100, 70];

test.each([
  ['at its start', 0, widths, 0],
  ['before its start', -30, widths, 0],
  ['at the start of a title', 50, widths, 1],
  ['just before a title', 149.6, widths, 2],
  ['within a title, closer to its start', 90, widths, 1],
  ['within a title, closer to the next one', 110, widths, 2],
  ['beyond its last title', 400, widths, 2],
  ['among the repeated titles', 268, [...widths, ...widths], 4],
  ['before any title was measured', 90, [], 0],
])('a strip that stops %s selects the nearest title', (_, offset, measured, index) => {
  expect(nearestTitle(offset, measured)).toBe(index);
});
