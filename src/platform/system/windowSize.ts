import { createContext, useContext } from 'react';
import { Dimensions, PixelRatio } from 'react-native';
import { isIOS } from './platform';

// The window size is read only once, so a later rotation or resize doesn't change these sizes.
const window = Dimensions.get('window');
export const windowWidth = window.width;
export const windowHeight = window.height;

const horizontalFactor = windowWidth / 375;
const verticalFactor = windowHeight / 812;

/** Scales a size that was designed for a window of width 375 to the width of this window. */
export function actuatedNormalize(size: number): number {
  return fitToScreen(size * horizontalFactor);
}

/** Scales a size that was designed for a window of height 812 to the height of this window. */
export function actuatedNormalizeVertical(size: number): number {
  return fitToScreen(size * verticalFactor);
}

function fitToScreen(size: number): number {
  const rounded = Math.round(PixelRatio.roundToNearestPixel(size));
  // The screens were designed with every size one unit smaller on Android, so 0 becomes -1 there.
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

/** The current window size. Unlike the sizes above, it follows rotations and resizes. */
export function useDeviceContext(): DeviceState | undefined {
  return useContext(DeviceStateContext);
}
