import { PixelRatio } from 'react-native';
import { windowHeight, windowWidth } from '@/platform/system/windowSize';

const horizontalFactor = windowWidth / 360;
const verticalFactor = windowHeight / 780;
// Read once, like the window: sizes stay as they were first computed.
const pixelDensity = PixelRatio.get();

/** Scale sizes that were drawn for a window of 360 by 780 to this window. */
export const tesselDimension = {
  normalizeHorizontal: (size: number): number => fitToScreen(size * horizontalFactor),
  normalizeVertical: (size: number): number => fitToScreen(size * verticalFactor),
};
export type TesselDimension = typeof tesselDimension;

/** To the nearest pixel first, so that half a unit which is a whole pixel rounds up. */
function fitToScreen(size: number): number {
  return Math.round(Math.round(size * pixelDensity) / pixelDensity);
}

/** The steps between things. Users read the number and scale it themselves. */
export const tesselSpacing = {
  xxxx_small: '2px',
  xxx_small: '4px',
  xx_small: '8px',
  x_small: '12px',
  small: '16px',
  medium: '20px',
  large: '32px',
  x_large: '36px',
  xx_large: '40px',
  xxx_large: '48px',
  xxxx_large: '60px',
};
