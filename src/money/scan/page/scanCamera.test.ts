import { closedCamera, scanCameraReducer, type ScanCameraEvent } from './scanCamera';

test.each<[ScanCameraEvent[], string, boolean]>([
  [['OPENED'], 'BRIEF', false],
  [['OPENED', 'PICTURE'], 'BRIEF', true],
  [['OPENED', 'PICTURE', 'NO_PICTURE'], 'BRIEF', false],
  [['OPENED', 'PICTURE', 'CLOSED', 'PICTURE'], 'OFF', false],
  [['RAISED'], 'HELD', true],
  [['OPENED', 'RAISED', 'OPENED'], 'HELD', true],
])('after %j the camera is %p and has a picture: %p', (events, mode, hasPicture) => {
  expect(events.reduce(scanCameraReducer, closedCamera)).toEqual({ mode, hasPicture });
});
