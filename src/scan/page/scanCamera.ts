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

interface Surroundings {
  isAppInFront: boolean;
  isPageInFront: boolean;
  /** How far the page is scrolled down. */
  scrollOffset: number;
  hasPermission: boolean;
  /** Set by a request, until the app has been away with the permission granted. */
  isRequestPending: boolean;
  /** By the full-screen scanner or a sheet. */
  isCovered: boolean;
  /** The route wants the camera to stay off. */
  isKeptClosed: boolean;
}

export function opensByItself(around: Surroundings): boolean {
  return (
    around.isAppInFront &&
    around.isPageInFront &&
    around.scrollOffset <= TOP &&
    around.hasPermission &&
    !around.isRequestPending &&
    !around.isCovered &&
    !around.isKeptClosed
  );
}

/** A page that is scrolled no further than this still counts as being at its top. */
export const TOP = 5;
