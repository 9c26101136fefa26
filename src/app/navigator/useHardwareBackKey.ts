import { useEffect } from 'react';

import { onNativeEvent } from '@/native/nativeModule';
import { BACK_KEY_PRESS } from '@/native/contracts/BackKey';
import { addHardwareBackpressHandler } from '@/navigation/addHardwareBackpressHandler';
import { BackHandlerContextType } from '@/navigation/BackHandlerContextType';
import { canGoBack, goBack } from '@/navigation/navigationService';
import { askBackKeyListeners } from '@/navigation/onBackKey';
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
    const stopAsking = addHardwareBackpressHandler(BackHandlerContextType.RegularAppFlow);
    // Subscribed after the navigator, whose own listener would close pages without asking them.
    const stopListening = onNativeEvent('BackKey', BACK_KEY_PRESS, () => {
      if (!askBackKeyListeners() && canGoBack()) {
        goBack();
      }
    });
    return () => {
      stopListening();
      stopAsking();
    };
  }, []);
}
