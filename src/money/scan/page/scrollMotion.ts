import type { Animated } from 'react-native';
import { actuatedNormalize, windowHeight } from '@/platform/system/windowSize';
import { between } from '@/serverPages/pages/animated/scrolling';
import { TOP_TOLERANCE } from '../shouldAutoOpenCamera';
import { SCANNER_END } from './scanPageSizes';

// How the views of the page move and fade while it is scrolled.

/** Points of scrolling in which the artwork becomes as small as the pill. */
const SHRINKING = 0.4 * windowHeight;
const shiftX = actuatedNormalize(-33);
const shiftY = actuatedNormalize(-122);

export const artworkMotion = (scrollY: Animated.Value) => ({
  opacity: between(scrollY, [0, SCANNER_END - 20], [1, 0]),
  transform: [
    { translateX: between(scrollY, [0, SHRINKING], [0, shiftX]) },
    { translateY: between(scrollY, [0, SHRINKING], [0, shiftY]) },
    { scale: between(scrollY, [0, SHRINKING], [1, 0.13]) },
  ],
});

export const pillOpacity = (scrollY: Animated.Value) =>
  between(scrollY, [SCANNER_END - 100, SCANNER_END], [0, 1]);

/**
 * The window fades out, because the scrolled body doesn't cover its upper edge and the decorations
 * there.
 */
export const windowOpacity = (scrollY: Animated.Value) =>
  between(scrollY, [SCANNER_END - 100, SCANNER_END], [1, 0]);

export const barMotion = (scrollY: Animated.Value) => ({
  transform: [
    { translateY: scrollY.interpolate({ inputRange: [0, SHRINKING], outputRange: [1, -100] }) },
  ],
});

export const stripOpacity = (scrollY: Animated.Value) =>
  between(scrollY, [0, TOP_TOLERANCE], [1, 0]);
