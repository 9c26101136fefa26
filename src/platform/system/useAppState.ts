import { useEffect, useRef, useState } from 'react';
import { APP_STATE_EVENT, type AppStateName } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { getIsBiometricRunning } from '@/platform/device/biometric';

/** Whether the app is in front. The biometric prompt, which covers it, does not count as leaving. */
export function useAppState() {
  const [isAppFocused, setIsAppFocused] = useState(true);
  /** The last state seen. */
  const appStateRef = useRef<AppStateName>(undefined);

  useEffect(() => {
    appStateRef.current = undefined;
    return onNativeEvent<AppStateName>('AppStateMonitor', APP_STATE_EVENT, (state) => {
      const last = appStateRef.current;
      if (getIsBiometricRunning()) {
        appStateRef.current ??= state;
        return;
      }
      // What opens while the app is away isn't in front either. One that starts may be inactive.
      const wasActive = last ? last === 'active' : state !== 'inactive';
      if (wasActive !== (state === 'active')) {
        setIsAppFocused(state === 'active');
      }
      appStateRef.current = state;
    });
  }, []);

  return { isAppFocused, isAppBackground: !isAppFocused, appStateRef };
}
