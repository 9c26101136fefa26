import { Aapi, whenSettled } from '@/network/client/Aapi';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { currentState, dispatch } from '@/platform/storeRef';

/** Asks who the user is and where the app opens. The answer moves the app on by itself. */
export async function askForUserState() {
  const { appEntryMeta, isBranchDeepLink } = currentState()?.Auth ?? {};
  const context = appEntryMeta?.requestContext;
  const daId = await getAdvertisingId().catch(() => undefined);
  const { initiate, select } = Aapi.endpoints.getUserState;
  const call = initiate({
    ...(daId && { deviceMetadata: { daId } }),
    appEntryRequestContext:
      context && isBranchDeepLink ? { ...context, entryRequestURL: isBranchDeepLink } : context,
  });
  return whenSettled(dispatch(call), select);
}

let advertisingId: string | undefined;

/** The phone's advertising id, remembered once known; none where the user limits tracking. */
async function getAdvertisingId(): Promise<string | undefined> {
  if (!advertisingId) {
    const info = await DeviceInfoManager.fetchAdvertisementInfo();
    advertisingId = info && !info.isDoNotTrack ? info.adId : undefined;
  }
  return advertisingId;
}
