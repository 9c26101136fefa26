import { isIOS } from '@/platform/system/platform';
import { statusBarHeight } from '@/platform/system/statusBarHeight';
import { actuatedNormalizeVertical, windowHeight } from '@/platform/system/windowSize';

/** Height of the area that holds the navigation bar. */
export function splitPageBarHeight(topInset: number): number {
  return actuatedNormalizeVertical(isIOS ? 26 + topInset : 64);
}

interface Measures {
  /** Of the widget over which the sheet may not lie; 0 until it is known. */
  firstSlotHeight: number;
  /** Nothing until it is known. */
  bottomHardwareButtonsPresent?: boolean;
  topInset: number;
}

const UPPER_SHARE = 0.75;

/** The heights at which the sheet rests: just below the first slot, and over most of the screen. */
export function snapPoints(measures: Measures): [lower: number, upper: string] {
  return [lowerPoint(measures), `${UPPER_SHARE * 100}%`];
}

function lowerPoint({ firstSlotHeight, bottomHardwareButtonsPresent, topInset }: Measures): number {
  if (firstSlotHeight === 0 || bottomHardwareButtonsPresent === undefined) {
    return windowHeight * (isIOS ? 0.16 : 0.34);
  }
  // Off iOS the status bar has its own part of the window, and so have the system's buttons.
  const edges = isIOS ? topInset : statusBarHeight;
  const foot = bottomHardwareButtonsPresent ? 44 : isIOS ? -16 : 24;
  const room =
    windowHeight -
    splitPageBarHeight(topInset) -
    firstSlotHeight -
    edges -
    actuatedNormalizeVertical(foot);
  // Below a high slot there is still a sheet to take hold of, and below a low one a way up.
  return Math.min(Math.max(room, LOWEST), windowHeight * UPPER_SHARE - LOWEST);
}

const LOWEST = 72;
