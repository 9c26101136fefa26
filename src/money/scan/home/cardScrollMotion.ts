import type { Animated } from 'react-native';
import { between } from '@/serverPages/pages/animated/scrolling';

/**
 * The style of the drawing on a card whose sides are `side` long. While the page is scrolled, the
 * drawing shrinks towards the pill and fades.
 */
export const artworkStyle = (scrollY: Animated.Value, side: number) => ({
  opacity: between(scrollY, [0, side - 50], [1, 0]),
  transform: [
    { translateX: between(scrollY, [0, side], [0, -33]) },
    { translateY: between(scrollY, [0, side], [0, 122]) },
    { scale: between(scrollY, [0, side], [1, 0.13]) },
  ],
});

/** In points, and more than any screen is high. */
const OFF_SCREEN = 10_000;

/** Points of scrolling in which the pill fades in. */
const FADE_IN = 40;

/**
 * The style of the pill. It appears when the page is scrolled to `start`, where it no longer covers
 * the card's buttons. Until then it stays far off the screen, so that it can't be tapped.
 */
export const pillStyle = (scrollY: Animated.Value, start: number) => ({
  opacity: between(scrollY, [start, start + FADE_IN], [0, 1]),
  transform: [{ translateY: between(scrollY, [start, start + 1], [-OFF_SCREEN, 0]) }],
});
