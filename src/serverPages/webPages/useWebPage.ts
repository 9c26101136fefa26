import { useNavigation, useRoute, type RouteProp } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import type { ViewStyle } from 'react-native';
import { nativeModule } from '@/native/nativeModule';
import { navigate } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { unawaited } from '@/platform/async';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { readMessage, requestHandling } from './webPageRules';

/** Reads a web page's settings from the screen's parameters, and handles its messages and links. */
export function useWebPage(startUrl: string) {
  const { params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const navigation = useNavigation();
  const { handler, isCalling } = useActionHandler();
  const lastMessage = useRef<string>(undefined);
  const { injectedJavascriptData, layoutParams, preventScreenCapture } = params.screenParams ?? {};
  usePreventedCapture(preventScreenCapture === true);

  return {
    startData: injectedJavascriptData as string | undefined,
    style: layoutParams as ViewStyle | undefined,

    /** Handles a message that a page at `address` has posted. */
    receive: (message: string, address: string): void => {
      const { params: said, action } = readMessage(message, address, startUrl) ?? {};
      if (said) {
        params.onScreenCloseCallback?.(said);
      }
      // The page may send the same message for each tap, and can't tell that its call is running.
      const isRepeated = isCalling() && message === lastMessage.current;
      // Otherwise a second tap on the page's "Close" button would close the screen below.
      if (action && navigation.isFocused() && !isRepeated) {
        lastMessage.current = message;
        void handler(action);
      }
    },

    /** Whether the web view should load the address. If not, the app may open a page of its own. */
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
