import { Aapi, whenSettled } from '@/network/client/Aapi';
import type { AppEntryRequestContext, UserStateRequest } from '@/network/wire/session';
import { limitWait } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { currentState, dispatch } from '@/platform/storeRef';

/**
 * Asks the backend who the user is and which page the app should open. The app opens that page by
 * itself when the answer comes, so the caller doesn't have to.
 */
export async function askForUserState() {
  const { appEntryMeta, isBranchDeepLink } = currentState()?.Auth ?? {};
  const context = appEntryMeta?.requestContext;
  const entry =
    context && isBranchDeepLink ? { ...context, entryRequestURL: isBranchDeepLink } : context;
  return postUserState(entry);
}

/**
 * Sends the user-state request. `entry` tells the server how the app was entered, or by which link
 * it was installed.
 */
export async function postUserState(entry: AppEntryRequestContext | undefined) {
  const daId = await limitWait(getAdvertisingId()).catch(() => undefined);
  const request = getUserStateRequest(entry, daId);
  const { initiate, select } = Aapi.endpoints.getUserState;
  return whenSettled(dispatch(initiate(request)), select);
}

export function getUserStateRequest(
  appEntryRequestContext: AppEntryRequestContext | undefined,
  daId: string | undefined,
): UserStateRequest {
  return { ...(daId && { deviceMetadata: { daId } }), appEntryRequestContext };
}

let advertisingId: string | undefined;

/** The phone's advertising id, or `undefined` if the user has limited tracking. */
async function getAdvertisingId(): Promise<string | undefined> {
  if (!advertisingId) {
    const info = await DeviceInfoManager.fetchAdvertisementInfo();
    advertisingId = info && !info.isDoNotTrack ? info.adId : undefined;
  }
  return advertisingId;
}
