import { createFolding } from '@/serverPages/pages/animated/folding';
import { between } from '@/serverPages/pages/animated/scrolling';

/** How far the list has to be scrolled for the search to reach the top of the page. */
const RISE = 200;

/**
 * Moves a search and the header above it. Both follow the scrolling of the list. While the user
 * types, the header is hidden and the search is at the top. If the height of the header changes,
 * pass the same `folding` again, so that nothing jumps back.
 */
export function createSearchMotion(
  headerHeight: number,
  gap: number,
  { scrollY, folding, unfolded, follow, fold } = createFolding(),
) {
  const top = -(headerHeight + gap);
  return {
    /** The scroll offset of the list. */
    scrollY,
    /** 1 while the search field has the focus, and 0 otherwise. */
    isFocused: folding,
    headerVisibility: unfolded,
    headerShift: between(scrollY, [0, headerHeight], [0, -headerHeight]),
    searchShift: follow([0, RISE], [0, top], top),
    onSearchFocus: () => fold(1),
    onSearchBlur: () => fold(0),
  };
}
