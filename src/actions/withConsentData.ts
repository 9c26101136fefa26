import { nativeModule } from '@/native/nativeModule';
import type { ActionRequestParams, ConsentData } from '@/network/wire/ActionRequestParams';
import { limitWait } from '@/platform/async/limitWait';
import { now } from '@/platform/chance/chance';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { currentState } from '@/platform/store/storeRef';

/**
 * Adds who agrees, when and where. Consent data that a form has begun is completed in the form's own
 * record, where the form reads it afterwards.
 */
export async function withConsentData(
  options: ActionRequestParams = {},
): Promise<ActionRequestParams> {
  const consentData: ConsentData = {
    userIP: await limitWait(nativeModule('Connectivity').getIpAddress()),
    currentTimeStamp: now(),
    deviceId: await DeviceInfoManager.fetchDeviceId(),
    deviceInfo: currentState()?.Device.riloUA || (await DeviceInfoManager.fetchUserAgent()),
  };
  if (!options.consentData) {
    return { ...options, consentData };
  }
  options.consentData = { ...options.consentData, ...consentData };
  return options;
}
