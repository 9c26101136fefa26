import { dispatch } from '@/platform/storeRef';
import {
  LottieLoaderSource,
  dismissLottieLoader,
  triggerLottieLoader,
  type LottieLoaderState,
} from '@/platform/ui/UiContextSlice';

/** Pages and lists that wait for an answer under the app's loader. */
let waitingViews = 0;

/** Covers the screen with the app's loader. The returned function ends the wait, not the loader. */
export function waitUnderLoader(look?: Pick<LottieLoaderState, 'displayBottomTab'>): () => void {
  waitingViews += 1;
  dispatch(triggerLottieLoader({ source: LottieLoaderSource.PAGE_LOADER, ...look }));
  return () => {
    waitingViews -= 1;
  };
}

/** Takes the loader away, unless a page or a list still waits under it. */
export function dismissUnusedLoader(): void {
  if (waitingViews === 0) {
    dispatch(dismissLottieLoader());
  }
}
