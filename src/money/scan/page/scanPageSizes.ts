import { isIOS } from '@/platform/system/platform';
import { actuatedNormalize, actuatedNormalizeVertical } from '@/platform/system/windowSize';

export const BAR_HEIGHT = actuatedNormalize(64);
export const BAR_GAP = actuatedNormalize(16);

/** The opening through which the camera is seen, from the top of the page. */
export const WINDOW_TOP = BAR_HEIGHT + BAR_GAP;
export const WINDOW_MARGIN = 24;
export const WINDOW_HEIGHT = actuatedNormalize(228);

/** Where the page has scrolled its scanner away. */
export const SCANNER_END = WINDOW_TOP + actuatedNormalizeVertical(isIOS ? 32 : 21) + WINDOW_HEIGHT;

/** The line of the page under the scanner. */
export const STRIP_HEIGHT = 64;
