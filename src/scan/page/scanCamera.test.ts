/*
 * Replays event lists through the camera's reducer, starting from `closedCamera`, and checks which
 * surroundings let the camera open by itself.
 */
import { closedCamera, opensByItself, scanCameraReducer, type ScanCameraEvent } from './scanCamera';

test.each<[ScanCameraEvent[], string, boolean]>([
  [['OPENED'], 'BRIEF', false],
  [['OPENED', 'PICTURE'], 'BRIEF', true],
  [['OPENED', 'PICTURE', 'NO_PICTURE'], 'BRIEF', false],
  [['OPENED', 'PICTURE', 'CLOSED', 'PICTURE'], 'OFF', false],
  [['RAISED'], 'HELD', true],
  [['OPENED', 'RAISED', 'OPENED'], 'HELD', true],
])('after %j the camera is %p, its picture %p', (events, mode, hasPicture) => {
  // Events apply from left to right: once `CLOSED` has set the mode to `OFF`, a late `PICTURE`
  // changes nothing.
  expect(events.reduce(scanCameraReducer, closedCamera)).toEqual({ mode, hasPicture });
});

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
  // Everything here favours opening, so the one field a row overrides decides: offset 5 still
  // opens, 6 doesn't.
  const around = {
    isAppInFront: true,
    isPageInFront: true,
    scrollOffset: 0,
    hasPermission: true,
    isRequestPending: false,
    isCovered: false,
    isKeptClosed: false,
  };
  expect(opensByItself({ ...around, ...difference })).toBe(isOpening);
});
