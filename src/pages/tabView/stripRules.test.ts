import { placeAtRest, placeOffsets } from './stripRules';

const widths = [50, 100, 70];

test('after the last title the first one follows', () => {
  expect(placeOffsets(widths, 3)).toEqual([0, 50, 150]);
  expect(placeOffsets(widths, 6)).toEqual([0, 50, 150, 220, 270, 370]);
  expect(placeOffsets([50, undefined, 70], 6)).toEqual([0, 50]);
  expect(placeOffsets([], 0)).toEqual([]);
});

test.each([
  ['at its start', 0, 3, 0],
  ['pulled beyond its start', -30, 3, 0],
  ['at a title', 50, 3, 1],
  ['just before a title', 149.6, 3, 2],
  ['within a title, nearer to its start', 90, 3, 1],
  ['within a title, nearer to the next', 110, 3, 2],
  ['behind its last title', 400, 3, 2],
  ['in its second round', 268, 6, 4],
  ['before any title was measured', 90, 0, 0],
])('a strip that rests %s selects the nearest title', (_, rest, count, place) => {
  expect(placeAtRest(rest, placeOffsets(widths, count))).toBe(place);
});
