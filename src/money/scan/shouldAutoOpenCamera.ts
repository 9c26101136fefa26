/** A page that is scrolled no further than this still counts as being at its top. */
export const TOP_TOLERANCE = 5;

interface Surroundings {
  isAppInFront: boolean;
  isPageInFront: boolean;
  /** How far the page is scrolled down. */
  scrollOffset: number;
  hasPermission: boolean;
  /**
   * The user was asked for the permission, and the app hasn't been in the background since it was
   * granted.
   */
  isRequestPending?: boolean;
  /** The full-screen scanner or a sheet covers the camera. */
  isCovered: boolean;
  /** The route parameter `closeCamera` keeps the camera off. */
  isKeptClosed: boolean;
}

/** Whether the camera inside a page opens without a tap. */
export function shouldAutoOpenCamera(around: Surroundings): boolean {
  return (
    around.isAppInFront &&
    around.isPageInFront &&
    around.scrollOffset <= TOP_TOLERANCE &&
    around.hasPermission &&
    !around.isRequestPending &&
    !around.isCovered &&
    !around.isKeptClosed
  );
}
