import { createFolding } from '@/serverPages/pages/animated/folding';

/** So far the plans are scrolled until the header has gone. */
const WAY = 200;

export type HeaderMotion = ReturnType<typeof createHeaderMotion>;

/**
 * Moves the header above the plans, and the plans with it: both follow the list, and a search folds
 * the header away however far that is scrolled.
 */
export function createHeaderMotion(headerHeight: number) {
  const { scrollY, folding, follow, fold } = createFolding();
  let isFolded = false;
  return {
    scrollY,
    folding,
    /** Of the header and of all that stands below it. */
    shift: follow([0, WAY], [0, -headerHeight], -headerHeight),
    headerOpacity: follow([0, 150], [1, 0], 0),
    /** Of what stands in the bar in place of the header. */
    barOpacity: follow([100, 150], [0, 1], 1),
    fold: (toFolded: boolean) => {
      if (toFolded !== isFolded) {
        isFolded = toFolded;
        fold(toFolded ? 1 : 0);
      }
    },
    /** The list begins anew, from where it was scrolled to: the header comes back, and doesn't jump. */
    beginAnew: (scrolled: number) => {
      scrollY.setValue(0);
      if (!isFolded && scrolled > 0) {
        folding.setValue(Math.min(scrolled / WAY, 1));
        fold(0);
      }
    },
  };
}
