import { useEffect } from 'react';
import { BACK_KEY_PRESS } from '@/native/contracts/BackKey';
import { onNativeEvent } from '@/native/nativeModule';
import { handleHardwareBackPress } from '@/navigation/handleHardwareBackPress';
import { canGoBack, goBack } from '@/navigation/navigationService';
import { askBackKeyListeners } from '@/navigation/onBackKey';
import { rootBackContext } from '@/navigation/rootBackContext';
import { isAndroid } from '@/platform/system/platform';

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
