import {
  KeyboardAvoidingView,
  View,
  type KeyboardAvoidingViewProps,
  type ViewProps,
} from 'react-native';
import { SafeAreaInsetsContext, SafeAreaView } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/platform/system/insets';
import { isIOS } from '@/platform/system/platform';

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/**
 * The outermost container of the app. On Android, the app's window extends under the system bars
 * and the keyboard, so the container keeps all screens clear of both.
 */
export const SafeAreaViewWrapper = isIOS ? View : PaddedContainer;

function PaddedContainer({ children, style, ...props }: ViewProps) {
  // `SafeAreaView` adds the height of the system bars to this.
  const paddingBottom = useKeyboardHeight();
  return (
    <SafeAreaView {...props} style={[style, { paddingBottom }]}>
      {/* Without this, the navigator's headers would leave room for the system bars once more. */}
      <SafeAreaInsetsContext value={noInsets}>{children}</SafeAreaInsetsContext>
    </SafeAreaView>
  );
}

/** Keeps its content clear of the keyboard. On Android, `SafeAreaViewWrapper` does so already. */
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
