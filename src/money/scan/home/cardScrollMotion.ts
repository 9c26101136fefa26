import type { Animated } from 'react-native';
import { between } from '@/serverPages/pages/animated/scrolling';

/** Of the artwork on a card of this side: it shrinks towards the pill and fades. */
export const artworkStyle = (scrollY: Animated.Value, side: number) => ({
  opacity: between(scrollY, [0, side - 50], [1, 0]),
  transform: [
    { translateX: between(scrollY, [0, side], [0, -33]) },
    { translateY: between(scrollY, [0, side], [0, 122]) },
    { scale: between(scrollY, [0, side], [1, 0.13]) },
  ],
});

/** Further than any screen is high. */
const AWAY = 10_000;

/** In points of scrolling. */
const APPEARING = 40;

/**
 * The pill appears at `start`, when the card's buttons have left the screen: it would lie on them.
 * Until then it stays far off the screen, where it takes no taps.
 */
export const pillStyle = (scrollY: Animated.Value, start: number) => ({
  opacity: between(scrollY, [start, start + APPEARING], [0, 1]),
  transform: [{ translateY: between(scrollY, [start, start + 1], [-AWAY, 0]) }],
});
