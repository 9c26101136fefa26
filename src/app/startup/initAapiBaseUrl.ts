import { setAapiBaseUrl } from '@/network/client/apiOrigin';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { AsyncStorageUtil } from '@/platform/storage/AsyncStorageUtil';

/** Takes up the API origin that the last launch chose. Calls before that use the built-in one. */
export async function initAapiBaseUrl(): Promise<void> {
  const aapiBaseUrl = await AsyncStorageUtil().getAapiBaseUrl();
  setAapiBaseUrl(aapiBaseUrl);
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.AAPI_BASE_URL_EVENT,
      eventName: EVENT_TYPE.AAPI_BASE_URL_INITIALISED,
      params: { aapiBaseUrl },
    },
    ['Relic'],
  );
}
