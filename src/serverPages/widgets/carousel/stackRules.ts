import type { Animated, ViewStyle } from 'react-native';
import { windowWidth } from '@/platform/system/windowSize';
import type { Side } from './Deck';

export interface Release {
  /** How far the finger has come to the right. */
  distance: number;
  /** Points per second. */
  speed: number;
}

/** The side to which a released card flies off; without one it returns to its place. */
export function flightAfter({ distance, speed }: Release): Side | undefined {
  if (Math.abs(distance) <= 20 && Math.abs(speed) <= 100) {
    return undefined;
  }
  return distance > 0 ? 1 : -1;
}

/** The tenth card below the top one has shrunk to nothing. */
const DEEPEST = 10;

/** How many cards lie below the top one. All items do, so the one on top is the last as well. */
export function cardsBelow(count: number): number {
  return Math.min(count, DEEPEST);
}

/**
 * How a card looks by its own shift to the right and by its depth: 0 on top, 1 for the next card, -1
 * where it has flown off.
 */
export function cardLook(
  shift: Animated.Value,
  depth: Animated.AnimatedAddition,
  count: number,
): Animated.WithAnimatedValue<ViewStyle> {
  const sinking = (outputRange: number[]) =>
    depth.interpolate({ inputRange: [0, 1], outputRange, extrapolateLeft: 'clamp' });
  const tilt = { inputRange: [-windowWidth, windowWidth], outputRange: ['-20deg', '20deg'] };
  return {
    opacity: depth.interpolate({ ...fading(count), extrapolate: 'clamp' }),
    transform: [
      { translateY: sinking([0, -10]) },
      { scale: sinking([1, 0.9]) },
      { translateX: shift },
      { rotate: shift.interpolate(tilt) },
    ],
  };
}

/** The deepest card can't be seen. */
const fading = (count: number) =>
  count > 1
    ? { inputRange: [-1, 0, 1, count], outputRange: [0.6, 1, 0.4, 0] }
    : { inputRange: [-1, 0, 1], outputRange: [0.6, 1, 0] };
