/** A page that is scrolled no further than this still counts as being at its top. */
export const TOP = 5;

interface Surroundings {
  isAppInFront: boolean;
  isPageInFront: boolean;
  /** How far the page is scrolled down. */
  scrollOffset: number;
  hasPermission: boolean;
  /** Set by a request, until the app has been away with the permission granted. */
  isRequestPending?: boolean;
  /** By the full-screen scanner or a sheet. */
  isCovered: boolean;
  /** The route wants the camera to stay off. */
  isKeptClosed: boolean;
}

/** Whether the camera inside a page opens without a tap. */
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
