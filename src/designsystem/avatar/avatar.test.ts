/*
 * Checks samples of the avatar boxes, and the colours picked for names.
 */
import { tesselColors } from '../tokens/colors';
import { avatarStyles, getColorByHashing } from './avatar';

// A row with `undefined` expects no padding; `toEqual` treats a missing property the same way.
test.each([
  ['SQUARE', 'XSMALL', 28, 2, undefined],
  ['SQUARE', 'SMALL', 32, 1, 5],
  ['SQUARE', 'LARGE', 48, 1.25, 6],
  ['SQUARE', 'XLARGE', 60, 1.5, 4],
  ['CIRCLE', 'MEDIUM', 40, 1, undefined],
  ['CIRCLE', 'LARGE', 48, 2, undefined],
] as const)(
  'the box of a %s avatar of size %s is %i wide and high, with a border of %d',
  (shape, size, side, borderWidth, padding) => {
    expect(avatarStyles[shape][size]).toEqual({
      width: side,
      height: side,
      borderRadius: 8,
      borderColor: '#D0D5DD',
      borderWidth,
      padding,
    });
  },
);

// The sum of the character codes, modulo the nine colours, is the index: 'A' gives 65 % 9 = 2,
// 'AB' gives 131 % 9 = 5, and the emoji gives 112189 % 9 = 4. An empty name has the sum 0 and gets
// the first colour.
test.each([
  ['', tesselColors.secondary_shades],
  ['A', tesselColors.orange],
  ['AB', tesselColors.success],
  // This character consists of two UTF-16 units, and both count: 0xd83d + 0xde00.
  ['😀', tesselColors.primary_shades],
])('the colour of the name %p follows from its characters', (name, shades) => {
  expect(getColorByHashing(name)).toBe(shades);
});
