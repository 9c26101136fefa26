/*
 * Wraps the children of a sheet so that the keyboard doesn't cover them. The platform decides
 * once, at loading, so React sees the same component type on each render and keeps the children's
 * state.
 */
import type { PropsWithChildren } from 'react';
import { isIOS } from '@/platform/system/platform';
import { useKeyboardHeight } from '@/platform/system/useKeyboardHeight';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';
import { KeyboardAvoidingWrapper } from '../layout/KeyboardAvoidingWrapper';

/** On Android the app's outermost container raises the whole sheet above the keyboard. */
export const SheetContent = isIOS ? ContentAboveKeyboard : ContentAlone;

function ContentAlone({ children }: PropsWithChildren) {
  return children;
}

function ContentAboveKeyboard({ children }: PropsWithChildren) {
  const keyboardHeight = useKeyboardHeight();
  const { insets } = usePlatformSafeArea();
  // The bottom inset is subtracted from the keyboard's height: 336 and 34 give a margin of 302.
  // `flexShrink` lets the content give way.
  return (
    <KeyboardAvoidingWrapper
      style={{ flexShrink: 1, marginBottom: keyboardHeight - insets.bottom }}
    >
      {children}
    </KeyboardAvoidingWrapper>
  );
}
