import { DOUBLE_TAP } from './useCanTap';

let isPressed = false;

/**
 * Runs what a back arrow does. Most pages have the arrow at the same place, so the second tap of a
 * double tap is ignored. It would close the page below.
 */
export function pressBackArrow(run: () => void): void {
  if (isPressed) {
    return;
  }
  isPressed = true;
  // While the app is busy with closing the page, the second tap has to wait. So does this timer, but
  // a comparison of times would take the tap for a new one.
  setTimeout(() => {
    isPressed = false;
  }, DOUBLE_TAP);
  run();
}
