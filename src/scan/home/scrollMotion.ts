import type { ViewStyle } from 'react-native';
import { between } from '../between';

/** Of the artwork on a card of this side: it shrinks towards the pill and fades. */
export function artworkStyle(scrollOffset: number, side: number): ViewStyle {
  'worklet';
  return {
    opacity: between(scrollOffset, [0, side - 50], [1, 0]),
    transform: [
      { translateX: between(scrollOffset, [0, side], [0, -33]) },
      { translateY: between(scrollOffset, [0, side], [0, 122]) },
      { scale: between(scrollOffset, [0, side], [1, 0.13]) },
    ],
  };
}

/** Of the pill: it appears when a card of this width has nearly left, and can't be tapped before. */
export function pillStyle(scrollOffset: number, width: number): ViewStyle {
  'worklet';
  const opacity = between(scrollOffset, [width - 120, width], [0, 1]);
  return { opacity, display: opacity > 0 ? 'flex' : 'none' };
}
