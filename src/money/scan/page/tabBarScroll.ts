import { TOP } from '../opensByItself';

/** What the bottom tabs go by while the page scrolls. */
export interface TabBarScroll {
  offset: number;
  /** Below it the tabs are hidden. It follows the page up at once, and down in large steps. */
  anchor: number;
  /** The page has begun to scroll by itself, which the tabs don't follow. */
  isOwn: boolean;
  areTabsHidden: boolean;
}

export const initialScroll: TabBarScroll = {
  offset: 0,
  anchor: TOP,
  isOwn: true,
  areTabsHidden: false,
};

export const ownScroll = (scroll: TabBarScroll): TabBarScroll => ({
  ...scroll,
  isOwn: true,
  areTabsHidden: false,
});

export function scrolledTo(
  offset: number,
  scroll: TabBarScroll,
  isCameraOpen: boolean,
): TabBarScroll {
  // A page that comes to rest may tell of its place once more.
  if (offset === scroll.offset) {
    return scroll;
  }
  return {
    offset,
    anchor: scrollAnchor(scroll.anchor, offset),
    isOwn: false,
    areTabsHidden: !isCameraOpen && !scroll.isOwn && offset > scroll.anchor,
  };
}

const ANCHOR_STEP = 100;

function scrollAnchor(anchor: number, offset: number): number {
  const isBehind = offset > anchor && offset <= anchor + ANCHOR_STEP;
  return isBehind ? anchor : Math.max(offset, 0);
}

/** A page that comes to rest with half of its scanner in view goes on to the scanner's end. */
export function snapsToEnd(offset: number, scannerEnd: number): boolean {
  return offset > TOP && offset < scannerEnd - TOP;
}
