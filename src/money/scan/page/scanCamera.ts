/** The half-height camera of a page. */
export interface ScanCamera {
  /** Opened by itself it runs for some seconds; opened by raising the phone, until it is closed. */
  mode: 'OFF' | 'BRIEF' | 'HELD';
  /** Else the window shows its artwork. */
  hasPicture: boolean;
}

export type ScanCameraEvent = 'OPENED' | 'RAISED' | 'CLOSED' | 'PICTURE' | 'NO_PICTURE';

export const closedCamera: ScanCamera = { mode: 'OFF', hasPicture: false };

export function scanCameraReducer(camera: ScanCamera, event: ScanCameraEvent): ScanCamera {
  const isOff = camera.mode === 'OFF';
  switch (event) {
    case 'OPENED':
      return isOff ? { mode: 'BRIEF', hasPicture: false } : camera;
    case 'RAISED':
      return { mode: 'HELD', hasPicture: true };
    case 'CLOSED':
      return isOff ? camera : closedCamera;
    case 'PICTURE':
      // The picture of a camera that has been closed since may still arrive.
      return isOff ? camera : { ...camera, hasPicture: true };
    case 'NO_PICTURE':
      return { ...camera, hasPicture: false };
  }
}
