import { createContext, useContext } from 'react';
import { Dimensions, PixelRatio } from 'react-native';
import { isIOS } from './platform';

// Read once: a later rotation or resize leaves every size as it was first computed.
const window = Dimensions.get('window');
export const windowWidth = window.width;
export const windowHeight = window.height;

const horizontalFactor = windowWidth / 375;
const verticalFactor = windowHeight / 812;

/** A size laid out for a 375-wide window, in this window's width. */
export function actuatedNormalize(size: number): number {
  return fitToScreen(size * horizontalFactor);
}

/** A size laid out for an 812-high window, in this window's height. */
export function actuatedNormalizeVertical(size: number): number {
  return fitToScreen(size * verticalFactor);
}

function fitToScreen(size: number): number {
  const rounded = Math.round(PixelRatio.roundToNearestPixel(size));
  // Screens were laid out with Android a unit smaller, so 0 becomes -1 there.
  return isIOS ? rounded : rounded - 1;
}

/** Height of the app's navigation bar in layout units. */
export const NAVBAR_H = actuatedNormalize(64);

/** The window's size in points. */
export interface DeviceState {
  width: number;
  height: number;
}

export const DeviceStateContext = createContext<DeviceState | undefined>(undefined);

/** Follows rotations and resizes, unlike the sizes above. */
export function useDeviceContext(): DeviceState | undefined {
  return useContext(DeviceStateContext);
}
