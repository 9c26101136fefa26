import { now } from '@/platform/chance/chance';
import { setIsBiometricRunning } from '@/platform/device/biometricFlags';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { unlockApp } from './unlockApp';

/** After that many the user has to press the button again. */
const PROMPTS = 3;

/** "Unlock now": the phone's prompt leads back into the locked app. */
export async function reauthenticate(): Promise<void> {
  // The prompt covers the app, which must not take that for being left.
  setIsBiometricRunning(true);
  let isUnlocked = false;
  try {
    for (let prompt = 1; prompt <= PROMPTS && !isUnlocked; prompt += 1) {
      isUnlocked = (await DeviceInfoManager.authenticateWithBiometric(now())) === true;
    }
  } finally {
    setIsBiometricRunning(false);
  }
  if (isUnlocked) {
    unlockApp();
  }
}
