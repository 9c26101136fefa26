import { isIOS } from '@/platform/system/platform';
import { statusBarHeight } from '@/platform/system/statusBarHeight';
import { actuatedNormalizeVertical, windowHeight } from '@/platform/system/windowSize';

/** The height of the area with the navigation bar. */
export function splitPageBarHeight(topInset: number): number {
  return actuatedNormalizeVertical(isIOS ? 26 + topInset : 64);
}

interface Measures {
  /** The height of the widget that the lowered sheet must not cover. 0 until it is known. */
  firstSlotHeight: number;
  /** `undefined` until it is known. */
  bottomHardwareButtonsPresent?: boolean;
  topInset: number;
}

const UPPER_SHARE = 0.75;

/** The heights at which the sheet rests: up to the first slot, and over most of the screen. */
export function snapPoints(measures: Measures): [lower: number, upper: string] {
  return [lowerPoint(measures), `${UPPER_SHARE * 100}%`];
}

function lowerPoint({ firstSlotHeight, bottomHardwareButtonsPresent, topInset }: Measures): number {
  if (firstSlotHeight === 0 || bottomHardwareButtonsPresent === undefined) {
    return windowHeight * (isIOS ? 0.16 : 0.34);
  }
  // Except on iOS, the status bar and the system's buttons take up a part of the window.
  const edges = isIOS ? topInset : statusBarHeight;
  const foot = bottomHardwareButtonsPresent ? 44 : isIOS ? -16 : 24;
  const room =
    windowHeight -
    splitPageBarHeight(topInset) -
    firstSlotHeight -
    edges -
    actuatedNormalizeVertical(foot);
  // Even below a high first slot, enough of the sheet is visible to pull it up. Below a low one,
  // there is still room to pull it up.
  return Math.min(Math.max(room, MIN_HEIGHT), windowHeight * UPPER_SHARE - MIN_HEIGHT);
}

/** The smallest height of the lowered sheet, and the least distance to its upper height. */
const MIN_HEIGHT = 72;
