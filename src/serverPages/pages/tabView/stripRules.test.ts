import { placeAtRest } from './stripRules';

const widths = [50, 100, 70];

test.each([
  ['at its start', 0, widths, 0],
  ['pulled beyond its start', -30, widths, 0],
  ['at a title', 50, widths, 1],
  ['just before a title', 149.6, widths, 2],
  ['within a title, nearer to its start', 90, widths, 1],
  ['within a title, nearer to the next', 110, widths, 2],
  ['behind its last title', 400, widths, 2],
  ['in its second round', 268, [...widths, ...widths], 4],
  ['before any title was measured', 90, [], 0],
])('a strip that rests %s selects the nearest title', (_, rest, measured, place) => {
  expect(placeAtRest(rest, measured)).toBe(place);
});
