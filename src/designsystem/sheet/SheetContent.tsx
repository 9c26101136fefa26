import { useEffect, useState, type PropsWithChildren } from 'react';
import { Keyboard } from 'react-native';

import { KeyboardAvoidingWrapper } from '../layout/KeyboardAvoidingWrapper';

import { isIOS } from '@/platform/system/platform';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';

/** Android raises the whole sheet above the keyboard. */
export const SheetContent = isIOS ? ContentAboveKeyboard : ContentAlone;

function ContentAlone({ children }: PropsWithChildren) {
  return children;
}

function ContentAboveKeyboard({ children }: PropsWithChildren) {
  const keyboardHeight = useKeyboardHeight();
  const { insets } = usePlatformSafeArea();
  return (
    <KeyboardAvoidingWrapper
      style={{ flexShrink: 1, marginBottom: keyboardHeight - insets.bottom }}
    >
      {children}
    </KeyboardAvoidingWrapper>
  );
}

function useKeyboardHeight(): number {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardWillShow', ({ endCoordinates }) =>
        setHeight(endCoordinates.height),
      ),
      Keyboard.addListener('keyboardWillHide', () => setHeight(0)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  return height;
}
