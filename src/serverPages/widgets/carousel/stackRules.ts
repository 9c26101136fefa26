import type { Animated, ViewStyle } from 'react-native';
import { windowWidth } from '@/platform/system/windowSize';
import type { Side } from './Deck';

export interface Release {
  /** How far the finger has moved to the right. */
  distance: number;
  /** Points per second. */
  speed: number;
}

/** The side to which a card flies off when it is released. Undefined if it returns to its place. */
export function flightAfter({ distance, speed }: Release): Side | undefined {
  if (Math.abs(distance) <= 20 && Math.abs(speed) <= 100) {
    return undefined;
  }
  return distance > 0 ? 1 : -1;
}

/** Cards get smaller with their depth. The tenth card below the top one has no size left. */
const DEEPEST = 10;

/** How many cards are below the top one. The item on top is there once more, as the last card. */
export function cardsBelow(count: number): number {
  return Math.min(count, DEEPEST);
}

/**
 * The style of a card for its shift to the right and its depth, which is 0 for the top card, 1 for
 * the next card, and -1 for a card that has flown off.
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

/** The deepest card is invisible. */
const fading = (count: number) =>
  count > 1
    ? { inputRange: [-1, 0, 1, count], outputRange: [0.6, 1, 0.4, 0] }
    : { inputRange: [-1, 0, 1], outputRange: [0.6, 1, 0] };
