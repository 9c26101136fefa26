import { createFolding } from '@/serverPages/pages/animated/folding';

/** Points by which the plans are scrolled until the header has gone. */
const SCROLL_DISTANCE = 200;

export type HeaderMotion = ReturnType<typeof createHeaderMotion>;

/**
 * Moves the header above the plans, and the plans with it. They move up while the list is scrolled,
 * and a search folds the header away wherever the list is.
 */
export function createHeaderMotion(headerHeight: number) {
  const { scrollY, folding, follow, fold } = createFolding();
  let isFolded = false;
  return {
    scrollY,
    folding,
    /** Moves the header and everything below it. */
    shift: follow([0, SCROLL_DISTANCE], [0, -headerHeight], -headerHeight),
    headerOpacity: follow([0, 150], [1, 0], 0),
    /** Fades in the short header, which the bar shows instead of the full one. */
    barOpacity: follow([100, 150], [0, 1], 1),
    fold: (toFolded: boolean) => {
      if (toFolded !== isFolded) {
        isFolded = toFolded;
        fold(toFolded ? 1 : 0);
      }
    },
    /**
     * Call this when the list jumps back to its top. The header then returns smoothly, without a
     * jump.
     */
    returnToTop: (scrolled: number) => {
      scrollY.setValue(0);
      if (!isFolded && scrolled > 0) {
        folding.setValue(Math.min(scrolled / SCROLL_DISTANCE, 1));
        fold(0);
      }
    },
  };
}
