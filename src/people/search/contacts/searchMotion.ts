import { createFolding } from '@/serverPages/pages/animated/folding';
import { between } from '@/serverPages/pages/animated/scrolling';

/** So far the list is scrolled until the search has reached the top of the page. */
const RISE = 200;

/**
 * Moves a search and the header above it: both follow the list, and while somebody types the header
 * is gone and the search is at the top. A header of another height goes on with the same `folding`.
 */
export function createSearchMotion(
  headerHeight: number,
  gap: number,
  { scrollY, folding, unfolded, follow, fold } = createFolding(),
) {
  const top = -(headerHeight + gap);
  return {
    /** How far the list is scrolled. */
    scrollY,
    /** 1 while somebody types. */
    isFocused: folding,
    headerVisibility: unfolded,
    headerShift: between(scrollY, [0, headerHeight], [0, -headerHeight]),
    searchShift: follow([0, RISE], [0, top], top),
    onSearchFocus: () => fold(1),
    onSearchBlur: () => fold(0),
  };
}
