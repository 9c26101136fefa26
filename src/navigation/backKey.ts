import { useEffect } from 'react';
import { BACK_KEY_PRESS } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { isAndroid } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';
import { canGoBack, goBack, navigateToHomepage, push } from './navigationService';
import { Routes, ScreenType } from './Routes';

/** How the app was entered. This decides what the back key does on the last open page. */
export const BackHandlerContextType = sameText(
  'IntentPay',
  'RegularAppFlow',
  'PersistHomepage',
  'UpswingIntentPay',
);
export type BackHandlerContextType = keyof typeof BackHandlerContextType;

let rootContext: BackHandlerContextType = 'RegularAppFlow';

export const rootBackContext = () => rootContext;
export function setRootBackContext(entered: BackHandlerContextType): void {
  rootContext = entered;
}

let newestFirst: readonly { isTaken: () => boolean }[] = [];

/**
 * Calls `isTaken` when the hardware back key is pressed, until the returned function is called. The
 * newest listener is asked first. If it returns false, the next one is asked.
 */
export function onBackKey(isTaken: () => boolean): () => void {
  const entry = { isTaken };
  newestFirst = [entry, ...newestFirst];
  return () => {
    newestFirst = newestFirst.filter((other) => other !== entry);
  };
}

/**
 * Handles the hardware back key for the whole app. The listeners of `onBackKey` are asked first. If
 * none of them takes the press, the top page closes. On the last page, `handleHardwareBackPress`
 * decides what happens.
 */
export function useHardwareBackKey(): void {
  useEffect(() => {
    if (!isAndroid) {
      return undefined;
    }
    // This must subscribe after the navigator, whose own listener would close pages without asking
    // them.
    return onNativeEvent('BackKey', BACK_KEY_PRESS, () => {
      if (newestFirst.some(({ isTaken }) => isTaken())) {
        return;
      }
      if (canGoBack()) {
        goBack();
      } else {
        handleHardwareBackPress(rootContext);
      }
    });
  }, []);
}

/** Does what the back key does on the last open page. */
export function handleHardwareBackPress(context: BackHandlerContextType): void {
  backActions[context]();
}

const backActions: Readonly<Record<BackHandlerContextType, () => void>> = {
  IntentPay: askBeforeLeaving('CANCEL_PAY', '/errorScreen/cancelPay'),
  RegularAppFlow: askBeforeLeaving('EXIT_APP', '/errorScreen/exitApp'),
  PersistHomepage: () => navigateToHomepage(),
  UpswingIntentPay: askBeforeLeaving('CANCEL_PAY_INTERNAL', '/errorScreen/cancelInternalPay'),
};

function askBeforeLeaving(errorScreenType: string, url: string): () => void {
  return () =>
    push(Routes.ErrorScreen, { url, errorScreenType, screenType: ScreenType.BottomSheet });
}
