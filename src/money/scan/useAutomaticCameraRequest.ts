import { useEffect, useEffectEvent } from 'react';
import { now } from '@/platform/chance';
import {
  authenticateWithBiometric,
  getDidAskForBiometricInAuthSlice,
} from '@/platform/device/biometric';
import { useBiometrics } from '@/platform/device/DeviceInfoSlice';
import { isIOS } from '@/platform/system/platform';
import { useAuthenticationState } from '@/session/AuthSlice';

interface Permission {
  hasPermission: boolean;
  /** Whether the app has found out if it has the permission. */
  isStatusRead: boolean;
  request: () => void;
}

/** Asks for the camera permission without a tap, as soon as the user has unlocked the app. */
export function useAutomaticCameraRequest({ hasPermission, isStatusRead, request }: Permission) {
  const isUnlocked = useAuthenticationState() === 'AUTHENTICATED';
  const isDue = isUnlocked && isStatusRead && !hasPermission;
  const isGuardedByPhone = useBiometrics();
  const ask = useEffectEvent(request);
  // On iOS, the dialog for the camera would cover the biometric check, so that comes first. If the
  // app has asked for its own PIN instead, the check would come after the PIN and be of no use.
  const authenticateFirst = useEffectEvent(async () => {
    if (isIOS && isGuardedByPhone && !getDidAskForBiometricInAuthSlice()) {
      await authenticateWithBiometric(now());
    }
  });

  useEffect(() => {
    if (!isDue) {
      return undefined;
    }
    let isWanted = true;
    void authenticateFirst().then(() => isWanted && ask());
    return () => {
      isWanted = false;
    };
  }, [isDue]);
}
