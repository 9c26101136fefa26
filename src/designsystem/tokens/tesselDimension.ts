import { PixelRatio } from 'react-native';
import { windowHeight, windowWidth } from '@/platform/system/scaling';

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
