import { KeyboardAvoidingView, type KeyboardAvoidingViewProps } from 'react-native';

import { isIOS } from '@/platform/system/platform';

/** Keeps its content clear of the keyboard. Android resizes the window itself. */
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
