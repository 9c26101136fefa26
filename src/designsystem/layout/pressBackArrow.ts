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
  // The second tap may arrive late, because the app is busy closing the page. This timer is then late
  // as well, so the tap is still ignored. A comparison of times would let it through.
  setTimeout(() => {
    isPressed = false;
  }, DOUBLE_TAP);
  run();
}
