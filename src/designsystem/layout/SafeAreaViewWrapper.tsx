import { View, type ViewProps } from 'react-native';
import { SafeAreaInsetsContext, SafeAreaView } from 'react-native-safe-area-context';

import { isIOS } from '@/platform/system/platform';

const noInsets = { top: 0, bottom: 0, left: 0, right: 0 };

/** The outermost container. On Android it keeps the system's bars clear for every screen. */
export function SafeAreaViewWrapper({ children, ...props }: ViewProps) {
  if (isIOS) {
    return <View {...props}>{children}</View>;
  }
  return (
    <SafeAreaView {...props}>
      {/* The navigator's headers would leave the same room again. */}
      <SafeAreaInsetsContext value={noInsets}>{children}</SafeAreaInsetsContext>
    </SafeAreaView>
  );
}
