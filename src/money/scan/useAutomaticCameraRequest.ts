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
  /** The phone has said whether the permission is held. */
  isStatusRead: boolean;
  request: () => void;
}

/** A scanner page asks for the camera by itself, once the user has unlocked the app. */
export function useAutomaticCameraRequest({ hasPermission, isStatusRead, request }: Permission) {
  const isUnlocked = useAuthenticationState() === 'AUTHENTICATED';
  const isDue = isUnlocked && isStatusRead && !hasPermission;
  const isGuardedByPhone = useBiometrics();
  const ask = useEffectEvent(request);
  // On iOS the dialog for the camera would cover the question for the user's face. Where the app asks
  // for its own PIN, that question would come after the PIN and lead nowhere.
  const askForFace = useEffectEvent(async () => {
    if (isIOS && isGuardedByPhone && !getDidAskForBiometricInAuthSlice()) {
      await authenticateWithBiometric(now());
    }
  });

  useEffect(() => {
    if (!isDue) {
      return undefined;
    }
    let isWanted = true;
    void askForFace().then(() => isWanted && ask());
    return () => {
      isWanted = false;
    };
  }, [isDue]);
}
