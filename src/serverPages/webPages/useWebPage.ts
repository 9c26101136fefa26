import { useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { useEffect } from 'react';
import type { ViewStyle } from 'react-native';
import { nativeModule } from '@/native/nativeModule';
import { navigate } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { unawaited } from '@/platform/async';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { readMessage, requestHandling } from './webPageRules';

/** What the screen's parameters say of its web page, and what the app does for that page. */
export function useWebPage(startUrl: string) {
  const { params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const navigation = useNavigation();
  const { handler } = useActionHandler();
  const { injectedJavascriptData, layoutParams, preventScreenCapture } = params.screenParams ?? {};
  usePreventedCapture(preventScreenCapture === true);

  return {
    startData: injectedJavascriptData as string | undefined,
    style: layoutParams as ViewStyle | undefined,

    /** Takes what a page at the address has posted. */
    receive: (message: string, address: string): void => {
      const { params: said, action } = readMessage(message, address, startUrl) ?? {};
      if (said) {
        params.onScreenCloseCallback?.(said);
      }
      // A second tap on the page's "Close" would close the screen below.
      if (action && navigation.isFocused()) {
        void handler(action);
      }
    },

    /** Whether the web view is to load the address, which the app may open itself. */
    mayLoad: (address: string): boolean => {
      const url = requestHandling(address);
      if (url !== undefined && navigation.isFocused()) {
        navigate(Routes.Home, { url });
      }
      return url === undefined;
    },
  };
}

function usePreventedCapture(isPrevented: boolean): void {
  useEffect(() => {
    if (!isPrevented) {
      return undefined;
    }
    unawaited(nativeModule('ScreenCapture').prevent);
    return () => unawaited(nativeModule('ScreenCapture').allow);
  }, [isPrevented]);
}
