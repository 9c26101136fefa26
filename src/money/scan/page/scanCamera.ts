/** The state of the camera at the top of the scan-and-pay page. */
export interface ScanCamera {
  /**
   * BRIEF: the camera has opened by itself, and runs for some seconds. HELD: the user has raised
   * the phone, and the camera runs until it's closed.
   */
  mode: 'OFF' | 'BRIEF' | 'HELD';
  /** Without a picture, the window shows its artwork. */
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
