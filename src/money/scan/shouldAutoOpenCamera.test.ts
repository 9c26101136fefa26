import { shouldAutoOpenCamera } from './shouldAutoOpenCamera';

test.each([
  [{}, true],
  [{ scrollOffset: 5 }, true],
  [{ scrollOffset: 6 }, false],
  [{ isAppInFront: false }, false],
  [{ isPageInFront: false }, false],
  [{ hasPermission: false }, false],
  [{ isRequestPending: true }, false],
  [{ isCovered: true }, false],
  [{ isKeptClosed: true }, false],
])('with %j the camera opens by itself: %p', (difference, isOpening) => {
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
