import { nativeModule } from '@/native/nativeModule';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';

const outcomes = new Map([
  ['AUTH_SUCCESS', true],
  ['AUTH_FAILURE', false],
]);

/**
 * Shows the system's biometric prompt. Returns true only if the user has passed the check, and
 * `undefined` if the prompt ended with neither success nor failure. `startTime` is the time at
 * which the caller asked for the check.
 */
export async function authenticateWithBiometric(startTime: number): Promise<boolean | undefined> {
  try {
    const answer = await nativeModule('DeviceModule').authenticateWithBiometric();
    const invokedAt = Number.parseInt(answer.invokeBiometricTimestamp, 10);
    if (invokedAt) {
      reportEvent('BIOMETRIC_EVENT', EVENT_TYPE.BIOMETRIC_INVOKED, ['Relic'], {
        msg: 'Biometric Invoked',
        timeTaken: invokedAt - startTime,
      });
    }
    return outcomes.get(answer.biometricActionResult);
  } catch {
    return false;
  }
}

let isBiometricRunning = false;
let didAskForBiometric = false;

/** Whether the biometric prompt is shown. The phone then reports the app as inactive. */
export const getIsBiometricRunning = () => isBiometricRunning;
export function setIsBiometricRunning(isRunning: boolean): void {
  isBiometricRunning = isRunning;
}

/** Whether this launch has asked for biometrics already. */
export const getDidAskForBiometricInAuthSlice = () => didAskForBiometric;
export function setDidAskForBiometricInAuthSlice(didAsk: boolean): void {
  didAskForBiometric = didAsk;
}
