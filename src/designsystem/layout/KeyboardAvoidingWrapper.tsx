import { KeyboardAvoidingView, type KeyboardAvoidingViewProps } from 'react-native';
import { isIOS } from '@/platform/system/platform';

/** Keeps its content clear of the keyboard. On Android the app’s outermost container does. */
export function KeyboardAvoidingWrapper({
  behavior = 'padding',
  children,
  ...props
}: KeyboardAvoidingViewProps) {
  if (!isIOS) {
    return <>{children}</>;
  }
  return (
    <KeyboardAvoidingView behavior={behavior} {...props}>
      {children}
    </KeyboardAvoidingView>
  );
}
