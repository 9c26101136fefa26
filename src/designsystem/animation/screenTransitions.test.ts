import type { StackCardInterpolationProps } from '@react-navigation/stack';
import { Animated } from 'react-native';
import { animateFromRight } from './screenTransitions';

test.each([
  ['starts at the right edge', 0, undefined, 1, 360],
  ['comes to rest', 1, undefined, 1, 0],
  ['is covered by 30%', 1, 1, 1, -108],
  ['is covered halfway', 1, 0.5, 1, -54],
  ['comes from the left where the language is read from there', 0, undefined, -1, -360],
  ['does not overshoot', 1.2, undefined, 1, 0],
])('a screen %s', (_, current, next, inverted, shift) => {
  const { cardStyle } = animateFromRight({
    current: { progress: new Animated.Value(current) },
    next: next === undefined ? undefined : { progress: new Animated.Value(next) },
    inverted: new Animated.Value(inverted),
    layouts: { screen: { width: 360, height: 780 } },
  } as unknown as StackCardInterpolationProps);
  expect(JSON.parse(JSON.stringify(cardStyle))).toEqual({ transform: [{ translateX: shift }] });
});
