import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { LottieLoaderSource } from '@/designsystem/loader/LottieLoaderSource';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { dispatch } from '@/platform/store/storeRef';
import { dismissLottieLoader, triggerLottieLoader } from '@/platform/ui/UiContextSlice';

/** Covers the screen while an action of a list's card waits for its answer. */
export function useCardListLoader(isLoading: boolean): void {
  const route = use(NavigationRouteContext);
  const { url = '' } = (route?.params ?? {}) as Partial<PageRouteParams>;
  const isTab = [...getBottomTabInitialUrls().values()].includes(url);

  useEffect(() => {
    if (!isLoading) {
      dispatch(dismissLottieLoader());
      return undefined;
    }
    dispatch(
      triggerLottieLoader({
        source: LottieLoaderSource.PAGE_LOADER,
        ...(isTab && { displayBottomTab: true }),
      }),
    );
    // The answer may lead away before it counts as arrived here.
    return () => void dispatch(dismissLottieLoader());
  }, [isLoading, isTab]);
}
