import { LottieLoaderSource } from '@/designsystem/loader/LottieLoaderSource';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { dismissEntryLoader, triggerLottieLoader } from '@/platform/ui/UiContextSlice';

/** Covers the app until the server has said where the entry leads, or has failed to. */
export function showEntryLoader(): void {
  // The user can give the app PIN meanwhile.
  if (currentState()?.Auth.authenticationState === 'ROUTED_TO_MPIN') {
    return;
  }
  dispatch(
    triggerLottieLoader({
      source: LottieLoaderSource.PAGE_LOADER,
      displayBottomTab: false,
      isEntryLoader: true,
    }),
  );
}

/** For an entry that the server isn't asked about. The loader of a page stays. */
export function endEntryLoader(): void {
  if (currentState()?.UiContext.lottieLoader?.isEntryLoader) {
    dispatch(dismissEntryLoader());
  }
}
