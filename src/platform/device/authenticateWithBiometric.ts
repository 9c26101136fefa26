import { nativeModule } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';

const outcomes = new Map([
  ['AUTH_SUCCESS', true],
  ['AUTH_FAILURE', false],
]);

/**
 * Shows the system's biometric prompt. Anything but true means not authenticated; undefined, that
 * the prompt ended in neither success nor failure. `startTime` is when the caller asked for it.
 */
export async function authenticateWithBiometric(startTime: number): Promise<boolean | undefined> {
  try {
    const answer = await nativeModule('DeviceModule').authenticateWithBiometric();
    const invokedAt = Number.parseInt(answer.invokeBiometricTimestamp, 10);
    if (invokedAt) {
      reportPrompt(invokedAt - startTime);
    }
    return outcomes.get(answer.biometricActionResult);
  } catch {
    return false;
  }
}

function reportPrompt(timeTaken: number): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.BIOMETRIC_EVENT,
      eventName: EVENT_TYPE.BIOMETRIC_INVOKED,
      params: { msg: 'Biometric Invoked', timeTaken },
    },
    ['Relic'],
  );
}
