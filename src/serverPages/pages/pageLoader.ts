import { dispatch } from '@/platform/storeRef';
import {
  LottieLoaderSource,
  dismissLottieLoader,
  triggerLottieLoader,
  type LottieLoaderState,
} from '@/platform/ui/UiContextSlice';

/** How many pages and lists need the app's full-screen loader at the moment. */
let waitingViews = 0;

/**
 * Covers the screen with the app's loader. Call the returned function when the caller has stopped
 * waiting, and then `dismissUnusedLoader` to hide the loader.
 */
export function showPageLoader(look?: Pick<LottieLoaderState, 'displayBottomTab'>): () => void {
  waitingViews += 1;
  dispatch(triggerLottieLoader({ source: LottieLoaderSource.PAGE_LOADER, ...look }));
  return () => {
    waitingViews -= 1;
  };
}

/** Hides the app's loader, unless another page or list still needs it. */
export function dismissUnusedLoader(): void {
  if (waitingViews === 0) {
    dispatch(dismissLottieLoader());
  }
}
