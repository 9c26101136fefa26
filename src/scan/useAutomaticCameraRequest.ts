import { useEffect, useEffectEvent } from 'react';
import { now } from '@/platform/chance';
import {
  authenticateWithBiometric,
  getDidAskForBiometricInAuthSlice,
} from '@/platform/device/biometric';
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
  const ask = useEffectEvent(request);

  useEffect(() => {
    if (!isDue) {
      return undefined;
    }
    let isWanted = true;
    // On iOS the dialog would cover the question for the user's face.
    const isFaceDue = isIOS && !getDidAskForBiometricInAuthSlice();
    const unlocked = isFaceDue ? authenticateWithBiometric(now()) : undefined;
    void Promise.resolve(unlocked).then(() => isWanted && ask());
    return () => {
      isWanted = false;
    };
  }, [isDue]);
}
