import type { PropsWithChildren } from 'react';
import { SafeAreaInsetsContext, SafeAreaProvider } from 'react-native-safe-area-context';
import { screenInsets } from '@/native/simulated/runningSystem';

/** The browser's window has no such bars, but the simulated phone may have. */
export function ScreenInsets({ children }: PropsWithChildren) {
  return (
    <SafeAreaProvider>
      <SafeAreaInsetsContext value={screenInsets}>{children}</SafeAreaInsetsContext>
    </SafeAreaProvider>
  );
}
