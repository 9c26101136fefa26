import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';

let found: string | undefined;

/** The phone's advertising id, remembered once known; none where the user limits tracking. */
export async function getAdvertisingId(): Promise<string | undefined> {
  if (!found) {
    const info = await DeviceInfoManager.fetchAdvertisementInfo();
    found = info && !info.isDoNotTrack ? info.adId : undefined;
  }
  return found;
}
