import { useEffect, useRef, useState } from 'react';
import { APP_STATE_EVENT, type AppStateName } from '@/native/contracts/appState';
import { onNativeEvent } from '@/native/nativeModule';
import { getIsBiometricRunning } from '@/platform/device/biometric';

/** Tells whether the app is in front. A biometric prompt that covers the app changes nothing. */
export function useAppState() {
  const [isAppFocused, setIsAppFocused] = useState(true);
  /** The last state that the system has reported. */
  const appStateRef = useRef<AppStateName>(undefined);

  useEffect(() => {
    appStateRef.current = undefined;
    return onNativeEvent<AppStateName>('AppStateMonitor', APP_STATE_EVENT, (state) => {
      const last = appStateRef.current;
      if (getIsBiometricRunning()) {
        appStateRef.current ??= state;
        return;
      }
      // The first state may be 'background', if the view is mounted while the app isn't in front.
      // It may also be 'inactive' while the app starts, which doesn't count as leaving it.
      const wasActive = last ? last === 'active' : state !== 'inactive';
      if (wasActive !== (state === 'active')) {
        setIsAppFocused(state === 'active');
      }
      appStateRef.current = state;
    });
  }, []);

  return { isAppFocused, isAppBackground: !isAppFocused, appStateRef };
}
