import type { AppEntryRequestContext, UserStateRequest } from '@/network/wire/UserStateRequest';

/** The body that asks who the user is and where the app is to open. */
export function getUserStateRequest(
  appEntryRequestContext: AppEntryRequestContext | undefined,
  advertisingId: string | undefined,
): UserStateRequest {
  return {
    ...(advertisingId && { deviceMetadata: { daId: advertisingId } }),
    appEntryRequestContext,
  };
}
