import { useEffect } from 'react';
import { BACK_KEY_PRESS } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { isAndroid } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';
import { canGoBack, goBack, navigateToHomepage, push } from './navigationService';
import { Routes, ScreenType } from './Routes';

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
      if (askBackKeyListeners()) {
        return;
      }
      if (canGoBack()) {
        goBack();
      } else {
        handleHardwareBackPress(rootBackContext());
      }
    });
  }, []);
}

/** Answers whether it has taken the press; otherwise the listener before it is asked. */
export type BackKeyListener = () => boolean;

let newestFirst: readonly { isTaken: BackKeyListener }[] = [];

/** Hears of the hardware back key, before all who listen already, until the returned call. */
export function onBackKey(isTaken: BackKeyListener): () => void {
  const entry = { isTaken };
  newestFirst = [entry, ...newestFirst];
  return () => {
    newestFirst = newestFirst.filter((other) => other !== entry);
  };
}

/** Whether a listener has taken the press. */
function askBackKeyListeners(): boolean {
  return newestFirst.some(({ isTaken }) => isTaken());
}

const askBeforeLeaving = (errorScreenType: string, url: string) => () =>
  push(Routes.ErrorScreen, { url, errorScreenType, screenType: ScreenType.BottomSheet });

const backActions: Readonly<Record<BackHandlerContextType, () => void>> = {
  IntentPay: askBeforeLeaving('CANCEL_PAY', '/errorScreen/cancelPay'),
  RegularAppFlow: askBeforeLeaving('EXIT_APP', '/errorScreen/exitApp'),
  PersistHomepage: () => navigateToHomepage(),
  UpswingIntentPay: askBeforeLeaving('CANCEL_PAY_INTERNAL', '/errorScreen/cancelInternalPay'),
};

/** The back button on a page that nothing lies under. */
export function handleHardwareBackPress(context: BackHandlerContextType): void {
  backActions[context]();
}

/** What a press of the back button means while the root stack has nothing to pop. */
export const BackHandlerContextType = sameText(
  'IntentPay',
  'RegularAppFlow',
  'PersistHomepage',
  'UpswingIntentPay',
);

export type BackHandlerContextType = keyof typeof BackHandlerContextType;

let context: BackHandlerContextType = 'RegularAppFlow';

/** What the back key means on a page that nothing lies under: how the app was entered says so. */
export const rootBackContext = () => context;

export function setRootBackContext(entered: BackHandlerContextType): void {
  context = entered;
}
