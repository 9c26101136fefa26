import { Animated } from 'react-native';
import { loadAs } from '@/testing/phoneVariants';
import type * as ScrollMotion from './scrollMotion';

const { artworkMotion, pillOpacity } = loadAs('android', () => {
  const { Dimensions } = jest.requireActual<typeof import('react-native')>('react-native');
  const window = { width: 360, height: 780, scale: 2, fontScale: 1 };
  Dimensions.set({ window, screen: window });
  return require('./scrollMotion') as typeof ScrollMotion;
});

/** The value with which a view is rendered at this moment. */
const now = (moving: unknown) => (moving as { __getValue: () => number }).__getValue();

test.each([
  [0, 1, 0],
  [156, 0.565, 0],
  [313, 0.13, 1],
])(
  'with the page scrolled by %d, the scale of the code is %d and the opacity of the pill %d',
  (offset, scale, opacity) => {
    const scrollY = new Animated.Value(offset);
    expect(now(artworkMotion(scrollY).transform.at(-1)?.scale)).toBeCloseTo(scale);
    expect(now(pillOpacity(scrollY))).toBe(opacity);
  },
);
