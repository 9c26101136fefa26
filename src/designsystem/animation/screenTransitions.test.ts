/*
 * Checks where `animateFromRight` puts a screen that is 360 wide, at fixed moments of a
 * transition.
 */
import type { StackCardInterpolationProps } from '@react-navigation/stack';
import { Animated } from 'react-native';
import { animateFromRight } from './screenTransitions';

// The numbers are the screen's own progress, that of the screen above it, the direction and the
// expected shift. Halfway in, 1 + 0.5 = 1.5 lies midway between 0 and -108, hence -54. A progress
// of 1.2 is cut to 1 before the sum, otherwise it would count as being partly covered.
test.each([
  ['starts beyond the right edge', 0, undefined, 1, 360],
  ['fills the window at the end', 1, undefined, 1, 0],
  ['has moved aside by 30% of its width once another screen covers it', 1, 1, 1, -108],
  ['has moved aside by 15% when another screen is halfway in', 1, 0.5, 1, -54],
  ['comes from the left in languages that are read from right to left', 0, undefined, -1, -360],
  ['does not move beyond its final position', 1.2, undefined, 1, 0],
])('a screen %s', (_, current, next, inverted, shift) => {
  const { cardStyle } = animateFromRight({
    current: { progress: new Animated.Value(current) },
    next: next === undefined ? undefined : { progress: new Animated.Value(next) },
    inverted: new Animated.Value(inverted),
    layouts: { screen: { width: 360, height: 780 } },
  } as unknown as StackCardInterpolationProps);
  // Turning the style into JSON replaces the animated nodes with their current numbers.
  expect(JSON.parse(JSON.stringify(cardStyle))).toEqual({ transform: [{ translateX: shift }] });
});
