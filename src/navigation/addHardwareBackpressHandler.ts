import type { BackHandlerContextType } from './BackHandlerContextType';
import { handleHardwareBackPress } from './handleHardwareBackPress';
import { canGoBack } from './navigationService';
import { onBackKey } from './onBackKey';

/** What the back key does on a screen that nothing lies under. */
export function addHardwareBackpressHandler(context: BackHandlerContextType): () => void {
  return onBackKey(() => {
    if (canGoBack()) {
      return false;
    }
    handleHardwareBackPress(context);
    return true;
  });
}
