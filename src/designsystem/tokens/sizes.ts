import { PixelRatio } from 'react-native';
import { windowHeight, windowWidth } from '@/platform/system/windowSize';

const horizontalFactor = windowWidth / 360;
const verticalFactor = windowHeight / 780;
// Read only once, like the size of the window, so that the scale never changes.
const pixelDensity = PixelRatio.get();

/** Scales sizes to this window. The design was made for a window of 360 by 780. */
export const tesselDimension = {
  normalizeHorizontal: (size: number): number => fitToScreen(size * horizontalFactor),
  normalizeVertical: (size: number): number => fitToScreen(size * verticalFactor),
};
export type TesselDimension = typeof tesselDimension;

/** Rounds to whole pixels first: at two pixels per point, 9.49 becomes 9.5, and then 10. */
function fitToScreen(size: number): number {
  return Math.round(Math.round(size * pixelDensity) / pixelDensity);
}

/** The standard distances between views. Callers have to read the number and scale it. */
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
