import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { LottieLoaderSource } from '@/designsystem/loader/LottieLoaderSource';
import { dispatch } from '@/platform/store/storeRef';
import { dismissLottieLoader, triggerLottieLoader } from '@/platform/ui/UiContextSlice';

interface PageState {
  isSheet: boolean;
  isLoading: boolean;
  /** The page belongs to a bottom tab: the tabs stay in sight. */
  isTab: boolean;
}

/** Covers the screen with the app's loader while its page loads. A sheet draws its own. */
export function usePageLoader({ isSheet, isLoading, isTab }: PageState): void {
  const isInFront = useIsFocused();

  useEffect(() => {
    if (!isInFront || isSheet) {
      return undefined;
    }
    if (!isLoading) {
      dispatch(dismissLottieLoader());
      return undefined;
    }
    dispatch(
      triggerLottieLoader({ source: LottieLoaderSource.PAGE_LOADER, displayBottomTab: isTab }),
    );
    // The screen that comes next may have no page to wait for.
    return () => void dispatch(dismissLottieLoader());
  }, [isInFront, isSheet, isLoading, isTab]);
}
