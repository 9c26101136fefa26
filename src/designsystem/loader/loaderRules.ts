import { LottieLoaderSource, type LottieLoaderState } from './LottieLoaderSource';
import { offlineStripHeight } from '../feedback/offlineStripHeight';

const TAB_BAR_HEIGHT = 66;

/** The kind to draw, if any: the caller's own, else the one that the app has raised. */
export function loaderKind(
  type: LottieLoaderSource | undefined,
  raised: LottieLoaderState | undefined,
): LottieLoaderSource | undefined {
  return (
    type ?? raised?.source ?? (raised?.isEntryLoader ? LottieLoaderSource.PAGE_LOADER : undefined)
  );
}

interface Room {
  windowHeight: number;
  /** The inset that the loader must leave itself. */
  bottomInset: number;
  /** None where the platform reports none. */
  statusBarHeight: number | null | undefined;
  isOnline: boolean;
}

/** The height of a loader that leaves the bottom tabs free. */
export function heightAboveTabs({
  windowHeight,
  bottomInset,
  statusBarHeight,
  isOnline,
}: Room): number {
  return (
    windowHeight -
    TAB_BAR_HEIGHT -
    bottomInset +
    (statusBarHeight ?? 0) -
    (isOnline ? 0 : offlineStripHeight)
  );
}
