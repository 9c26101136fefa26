import { isIOS } from '@/platform/system/platform';
import { actuatedNormalize, actuatedNormalizeVertical } from '@/platform/system/windowSize';

export const BAR_HEIGHT = actuatedNormalize(64);
export const BAR_GAP = actuatedNormalize(16);

/** The window through which the camera is seen begins this far below the top of the page. */
export const WINDOW_TOP = BAR_HEIGHT + BAR_GAP;
export const WINDOW_MARGIN = 24;
export const WINDOW_HEIGHT = actuatedNormalize(228);

/** The scroll offset at which the scanner is out of view. */
export const SCANNER_END = WINDOW_TOP + actuatedNormalizeVertical(isIOS ? 32 : 21) + WINDOW_HEIGHT;

/** The height of the row below the scanner. */
export const STRIP_HEIGHT = 64;
