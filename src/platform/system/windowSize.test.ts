import { loadAs } from '@/testing/phoneVariants';

function loadScaling(system: 'android' | 'ios', width: number, height: number, scale: number) {
  return loadAs(system, () => {
    const { Dimensions } = require('react-native') as typeof import('react-native');
    const window = { width, height, scale, fontScale: 1 };
    Dimensions.set({ window, screen: window });
    return require('./windowSize') as typeof import('./windowSize');
  });
}

test.each([
  ['ios', 375, 812, 3, 64, 64],
  ['android', 375, 812, 3, 64, 63],
  ['android', 375, 812, 2.6, 0, -1],
  // 20.5 points are a whole number of pixels at this density. They are then rounded up to 21.
  ['ios', 750, 812, 2, 10.25, 21],
  ['android', 750, 812, 2, 10.25, 20],
  ['ios', 375, 812, 2, -2.5, -2],
] as const)(
  'on %s with a window of %d x %d and density %d, the width %d becomes %d',
  (system, width, height, scale, size, scaled) => {
    expect(loadScaling(system, width, height, scale).actuatedNormalize(size)).toBe(scaled);
  },
);

test.each([
  ['ios', 812, -62],
  ['android', 812, -63],
  ['ios', 1624, -124],
] as const)(
  'on %s with a window of height %d, the height -62 becomes %d',
  (system, height, scaled) => {
    expect(loadScaling(system, 375, height, 3).actuatedNormalizeVertical(-62)).toBe(scaled);
  },
);
