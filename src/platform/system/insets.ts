import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { useSafeAreaInsets, type EdgeInsets } from 'react-native-safe-area-context';
import { isIOS } from './platform';

const noInsets: EdgeInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/** The insets that a screen has to add itself. Except on iOS, the root container adds them. */
export function usePlatformSafeArea(): { insets: EdgeInsets } {
  const insets = useSafeAreaInsets();
  return { insets: isIOS ? insets : noInsets };
}

/** Android raises no events before the keyboard has appeared or disappeared. */
const SHOWN = isIOS ? 'keyboardWillShow' : 'keyboardDidShow';
const HIDDEN = isIOS ? 'keyboardWillHide' : 'keyboardDidHide';

/**
 * How much of the window's height the keyboard covers, or 0 while there is no keyboard. Android
 * subtracts the navigation bar below the keyboard, so it reports a negative height for a floating
 * keyboard, which counts as 0. iOS includes the home bar.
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
