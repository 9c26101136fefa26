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
 * The outermost container. On Android, where the app's window reaches under the system's bars and
 * the keyboard, it keeps both clear for every screen.
 */
export const SafeAreaViewWrapper = isIOS ? View : ClearOfSystem;

function ClearOfSystem({ children, style, ...props }: ViewProps) {
  // The view adds the bars to its padding.
  const paddingBottom = useKeyboardHeight();
  return (
    <SafeAreaView {...props} style={[style, { paddingBottom }]}>
      {/* The navigator's headers would leave the same room again. */}
      <SafeAreaInsetsContext value={noInsets}>{children}</SafeAreaInsetsContext>
    </SafeAreaView>
  );
}

/** Keeps its content clear of the keyboard. On Android the container above does, for all. */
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
