import type { ViewStyle } from 'react-native';
import { interpolate } from 'react-native-reanimated';
import { actuatedNormalize, windowWidth } from '@/platform/system/windowSize';
import { between } from '../between';
import { TOP } from './scanCamera';
import { SCANNER_END } from './scanPageSizes';

// How the views of the page follow its scrolling.

/** Over this way the artwork becomes as small as the pill. */
const SHRINKING = 0.4 * windowWidth;
const shiftX = actuatedNormalize(-33);
const shiftY = actuatedNormalize(-122);

export function artworkMotion(offset: number): ViewStyle {
  'worklet';
  return {
    opacity: between(offset, [0, SCANNER_END - 20], [1, 0]),
    transform: [
      { translateX: between(offset, [0, SHRINKING], [0, shiftX]) },
      { translateY: between(offset, [0, SHRINKING], [0, shiftY]) },
      { scale: between(offset, [0, SHRINKING], [1, 0.13]) },
    ],
  };
}

/** A pill that can't be seen takes no taps. */
export function pillMotion(offset: number): ViewStyle {
  'worklet';
  const opacity = between(offset, [SCANNER_END - 100, SCANNER_END], [0, 1]);
  return { opacity, display: opacity > 0 ? 'flex' : 'none' };
}

export function barMotion(offset: number): ViewStyle {
  'worklet';
  return { transform: [{ translateY: interpolate(offset, [0, SHRINKING], [1, -100]) }] };
}

export function stripMotion(offset: number): ViewStyle {
  'worklet';
  const opacity = between(offset, [0, TOP], [1, 0]);
  return { opacity, display: opacity > 0 ? 'flex' : 'none' };
}
