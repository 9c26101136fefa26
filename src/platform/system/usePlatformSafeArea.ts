import { useSafeAreaInsets, type EdgeInsets } from 'react-native-safe-area-context';
import { isIOS } from './platform';

const noInsets: EdgeInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/** The insets a screen must add itself: none off iOS, where the root container adds them. */
export function usePlatformSafeArea(): { insets: EdgeInsets } {
  const insets = useSafeAreaInsets();
  return { insets: isIOS ? insets : noInsets };
}
