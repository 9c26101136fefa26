import type {
  StackCardInterpolatedStyle,
  StackCardInterpolationProps,
} from '@react-navigation/stack';
import { Animated } from 'react-native';

/** How far a covered screen moves aside, as a share of its width. */
const COVERED_SHIFT = 0.3;

/** A new screen slides in from the right, while the screen below it moves aside to the left. */
export function animateFromRight({
  current,
  next,
  inverted,
  layouts: { screen },
}: StackCardInterpolationProps): StackCardInterpolatedStyle {
  const progress = Animated.add(clamped(current.progress), next ? clamped(next.progress) : 0);
  const shift = progress.interpolate({
    inputRange: [0, 1, 2],
    outputRange: [screen.width, 0, -COVERED_SHIFT * screen.width],
    extrapolate: 'clamp',
  });
  return { cardStyle: { transform: [{ translateX: Animated.multiply(shift, inverted) }] } };
}

/** Keeps the progress between 0 and 1. A gesture may push it beyond these limits. */
function clamped(progress: Animated.AnimatedInterpolation<number>) {
  return progress.interpolate({ inputRange: [0, 1], outputRange: [0, 1], extrapolate: 'clamp' });
}

/** A new screen fades in. */
export function animateFadeIn({
  current,
}: StackCardInterpolationProps): StackCardInterpolatedStyle {
  return { cardStyle: { opacity: current.progress } };
}
