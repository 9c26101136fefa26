import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { useSafeAreaInsets, type EdgeInsets } from 'react-native-safe-area-context';
import { isIOS } from './platform';

const noInsets: EdgeInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/** The insets a screen must add itself: none off iOS, where the root container adds them. */
export function usePlatformSafeArea(): { insets: EdgeInsets } {
  const insets = useSafeAreaInsets();
  return { insets: isIOS ? insets : noInsets };
}

/** Android tells only once the keyboard stands or has gone. */
const SHOWN = isIOS ? 'keyboardWillShow' : 'keyboardDidShow';
const HIDDEN = isIOS ? 'keyboardWillHide' : 'keyboardDidHide';

/**
 * How much of the window the keyboard covers; 0 while there is none. Android leaves out the
 * navigation bar below it, so that a keyboard which floats counts less than nothing there. iOS
 * includes the home bar.
 */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    const listeners = [
      Keyboard.addListener(SHOWN, ({ endCoordinates }) =>
        setHeight(Math.max(endCoordinates.height, 0)),
      ),
      Keyboard.addListener(HIDDEN, () => setHeight(0)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  return height;
}
