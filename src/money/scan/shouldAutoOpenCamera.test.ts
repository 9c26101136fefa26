/*
 * Checks each condition for opening the camera without a tap. A row changes at most one part of
 * surroundings in which the camera opens, so a failing row points to its condition. Offsets 5 and
 * 6 lie on either side of `TOP_TOLERANCE`.
 */
import { shouldAutoOpenCamera } from './shouldAutoOpenCamera';

test.each([
  ['opens by itself at the top of the page', {}, true],
  ['opens on a page that is hardly scrolled', { scrollOffset: 5 }, true],
  ['stays closed on a scrolled page', { scrollOffset: 6 }, false],
  ['stays closed while the app is in the background', { isAppInFront: false }, false],
  ['stays closed while another page is in front', { isPageInFront: false }, false],
  ['stays closed without the permission', { hasPermission: false }, false],
  ['stays closed right after the permission was granted', { isRequestPending: true }, false],
  ['stays closed behind a scanner or a sheet', { isCovered: true }, false],
  ['stays closed on a page that wants it closed', { isKeptClosed: true }, false],
])('the camera %s', (_, difference, isOpening) => {
  // `isRequestPending` is left out because it is optional, and a missing value counts as not
  // pending.
  const around = {
    isAppInFront: true,
    isPageInFront: true,
    scrollOffset: 0,
    hasPermission: true,
    isCovered: false,
    isKeptClosed: false,
  };
  expect(shouldAutoOpenCamera({ ...around, ...difference })).toBe(isOpening);
});
