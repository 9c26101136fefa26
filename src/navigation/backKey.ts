import { useEffect } from 'react';
import { BACK_KEY_PRESS } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { isAndroid } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';
import { canGoBack, goBack, navigateToHomepage, push } from './navigationService';
import { Routes, ScreenType } from './Routes';

/** What a press of the back button means while the root stack has nothing to pop. */
export const BackHandlerContextType = sameText(
  'IntentPay',
  'RegularAppFlow',
  'PersistHomepage',
  'UpswingIntentPay',
);
export type BackHandlerContextType = keyof typeof BackHandlerContextType;

let rootContext: BackHandlerContextType = 'RegularAppFlow';

/** How the app was entered says what the back key means on a page that nothing lies under. */
export const rootBackContext = () => rootContext;
export function setRootBackContext(entered: BackHandlerContextType): void {
  rootContext = entered;
}

let newestFirst: readonly { isTaken: () => boolean }[] = [];

/**
 * Hears of the hardware back key, before all who listen already, until the returned call. The
 * listener answers whether it has taken the press; otherwise the one before it is asked.
 */
export function onBackKey(isTaken: () => boolean): () => void {
  const entry = { isTaken };
  newestFirst = [entry, ...newestFirst];
  return () => {
    newestFirst = newestFirst.filter((other) => other !== entry);
  };
}

/**
 * Answers the hardware back key for the whole app: the screens are asked first, then the top one
 * closes, and the last one asks whether to leave the app.
 */
export function useHardwareBackKey(): void {
  useEffect(() => {
    if (!isAndroid) {
      return undefined;
    }
    // Subscribed after the navigator, whose own listener would close pages without asking them.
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

/** The back button on a page that nothing lies under. */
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
