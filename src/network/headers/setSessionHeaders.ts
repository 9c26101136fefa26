import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { SimBindingUtil } from '@/platform/device/SimBindingUtil';
import { currentState } from '@/platform/store/storeRef';
import { getSession, isMockedUser } from '@/session/getSession';
import { X_ENCRYPTED_PASSWORD, X_ENCRYPTION_KEY_ID, X_REQUEST_ENCRYPTED } from './headerNames';
import { headerJson } from './headerText';

/** Who calls, from which device. An encrypted call marks itself: here nothing is. */
export async function setSessionHeaders(): Promise<Record<string, string>> {
  const device = currentState()?.Device;
  const accessToken = getSession()?.at;
  const mockedUser = isMockedUser();
  const [userAgent, sims] = await Promise.all([
    device?.riloUA || readUserAgent(),
    device?.simCardData?.SIMSlotInfo.length
      ? device.simCardData.SIMSlotInfo
      : SimBindingUtil.fetchSimCards(),
  ]);
  return {
    'Content-Type': 'application/json',
    [X_REQUEST_ENCRYPTED]: 'false',
    [X_ENCRYPTED_PASSWORD]: 'false',
    [X_ENCRYPTION_KEY_ID]: 'false',
    ...(userAgent && { 'X-User-Agent': userAgent }),
    orbana_secure: 'true',
    'X-Merchant-Id': 'kavora',
    ...(mockedUser ? { 'X-MOCKED-USER': headerJson(mockedUser) } : {}),
    ...(accessToken && { at: accessToken }),
    'x-sims-info': headerJson(sims),
  };
}

async function readUserAgent(): Promise<string | undefined> {
  try {
    return await DeviceInfoManager.fetchUserAgent();
  } catch {
    return undefined;
  }
}
