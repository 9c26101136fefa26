import { TOP_TOLERANCE } from '../shouldAutoOpenCamera';

/** The state that decides whether the bottom tabs are hidden while the page scrolls. */
export interface TabBarScroll {
  offset: number;
  /**
   * The tabs are hidden while the page is scrolled further down than this. The anchor follows the
   * page, and is never more than `ANCHOR_STEP` above its position. So the tabs come back after the
   * user has scrolled up a little.
   */
  anchor: number;
  /** The page has started to scroll by itself, which doesn't hide the tabs. */
  isAutomatic: boolean;
  areTabsHidden: boolean;
}

export const initialScroll: TabBarScroll = {
  offset: 0,
  anchor: TOP_TOLERANCE,
  isAutomatic: true,
  areTabsHidden: false,
};

export const automaticScroll = (scroll: TabBarScroll): TabBarScroll => ({
  ...scroll,
  isAutomatic: true,
  areTabsHidden: false,
});

export function scrolledTo(
  offset: number,
  scroll: TabBarScroll,
  isCameraOpen: boolean,
): TabBarScroll {
  // A page may report its last offset once more when it stops.
  if (offset === scroll.offset) {
    return scroll;
  }
  return {
    offset,
    anchor: scrollAnchor(scroll.anchor, offset),
    isAutomatic: false,
    areTabsHidden: !isCameraOpen && !scroll.isAutomatic && offset > scroll.anchor,
  };
}

const ANCHOR_STEP = 100;

function scrollAnchor(anchor: number, offset: number): number {
  const isBehind = offset > anchor && offset <= anchor + ANCHOR_STEP;
  return isBehind ? anchor : Math.max(offset, 0);
}

/**
 * Whether a page that has stopped with its scanner half in view scrolls on to the scanner's end.
 */
export function snapsToEnd(offset: number, scannerEnd: number): boolean {
  return offset > TOP_TOLERANCE && offset < scannerEnd - TOP_TOLERANCE;
}
