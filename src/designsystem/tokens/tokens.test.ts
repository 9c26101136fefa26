/*
 * Checks the scaling of sizes, the shades of red and the faces of the text styles. The scaling
 * tests load the sizes module anew for a window of their own, because it works out its factors
 * once, as it loads.
 */
import { loadAs } from '@/testing/phoneVariants';
import { tesselColors } from './colors';
import { tesselTypoGraphy } from './typography';

/**
 * Returns Dimensions from the same load as the sizes, so that a test can change the window that
 * this copy would read.
 */
function loadDimension(width: number, height: number, scale: number) {
  return loadAs('android', () => {
    const { Dimensions } = require('react-native') as typeof import('react-native');
    const window = { width, height, scale, fontScale: 1 };
    // Has to come before the sizes are required, or their factors would be those of another
    // window.
    Dimensions.set({ window, screen: window });
    const { tesselDimension } = require('./sizes') as typeof import('./sizes');
    return { tesselDimension, Dimensions };
  });
}

test.each([
  [360, 780, 3, 16, 16, 16],
  [360, 780, 3, 16.4, 16, 16],
  [360, 780, 2, -2.5, -2, -2],
  [720, 780, 2, 0, 0, 0],
  [432, 1560, 2.5, 24, 29, 48],
  // The horizontal size is 9.49, or 19 whole pixels. Those are 9.5 points, which are rounded up.
  [379.6, 780, 2, 9, 10, 9],
])(
  'in a window of %d x %d with density %d, the size %d becomes %d horizontally and %d vertically',
  (...row) => {
    const [width, height, density, size, across, down] = row;
    const { tesselDimension } = loadDimension(width, height, density);
    expect(tesselDimension.normalizeHorizontal(size)).toBe(across);
    expect(tesselDimension.normalizeVertical(size)).toBe(down);
  },
);

test('sizes stay as they were when the phone is turned', () => {
  const { tesselDimension, Dimensions } = loadDimension(360, 780, 3);
  const turned = { width: 780, height: 360, scale: 2, fontScale: 1 };
  // If the window were read again, 16 would become 35 here.
  Dimensions.set({ window: turned, screen: turned });
  expect(tesselDimension.normalizeHorizontal(16)).toBe(16);
});

test('red has three colours for its eleven shades', () => {
  // 25 and 300 stand for the run of shades that share the lightest colour.
  const { 25: lightest, 300: light, 500: red, 700: dark } = tesselColors.red;
  expect([lightest, light, red, dark]).toEqual(['#FFF2F3', '#FFF2F3', '#FA2617', '#DC1001']);
});

// These rows cover the exceptions: bold has the number 600, heading1 keeps 400 in its middle
// weights, and the subtitles use heavier faces than the weight asked for.
test.each([
  ['body1', 'medium', 'AnekLatin-Medium', '500'],
  ['body1', 'bold', 'AnekLatin-Bold', '600'],
  ['heading1', 'medium', 'AnekLatin-Medium', '400'],
  ['heading1', 'semibold', 'AnekLatin-SemiBold', '400'],
  ['subtitle1', 'regular', 'AnekLatin-SemiBold', '600'],
  ['subtitle2', 'regular', 'AnekLatin-SemiBold', '600'],
  ['subtitle2', 'medium', 'AnekLatin-Bold', '600'],
] as const)(
  'the variant %s in the weight %s has the font %s with the weight %s',
  (variant, weight, fontFamily, fontWeight) => {
    expect(tesselTypoGraphy[variant][weight]).toMatchObject({ fontFamily, fontWeight });
  },
);
