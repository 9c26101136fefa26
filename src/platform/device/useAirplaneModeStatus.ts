import { useEffect, useState } from 'react';
import { AIRPLANE_MODE_EVENT } from '@/native/contracts/DeviceModule';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async/unawaited';

const device = nativeModule('DeviceModule');

/** Whether airplane mode was switched on while the view is shown; false until the first change. */
export function useAirplaneModeStatus(): boolean {
  const [isOn, setIsOn] = useState(false);
  useEffect(() => {
    const stop = onNativeEvent<boolean>('DeviceModule', AIRPLANE_MODE_EVENT, setIsOn);
    unawaited(() => device.startListeningForAirplaneModeChanges());
    return () => {
      unawaited(() => device.stopListeningForAirplaneModeChanges());
      stop();
    };
  }, []);
  return isOn;
}
