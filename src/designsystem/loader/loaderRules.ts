import { offlineStripHeight } from '../feedback/offlineStripHeight';
import { LottieLoaderSource, type LottieLoaderState } from './LottieLoaderSource';

/** The kind to draw, if any: the caller's own, else the one that the app has raised. */
export function loaderKind(
  type: LottieLoaderSource | undefined,
  raised: LottieLoaderState | undefined,
): LottieLoaderSource | undefined {
  return (
    type ?? raised?.source ?? (raised?.isEntryLoader ? LottieLoaderSource.PAGE_LOADER : undefined)
  );
}

/** How far above the foot of the screen a loader ends that leaves the bottom tabs free. */
export function roomForTabs(tabBarHeight: number, isOnline: boolean): number {
  return tabBarHeight + (isOnline ? 0 : offlineStripHeight);
}
