import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { now } from '@/platform/chance/chance';
import { DeviceBindingErrorPageTypes } from './ErrorScreenType';

export function isDeviceBindingError(errorScreenType?: string): boolean {
  return DeviceBindingErrorPageTypes.some((type) => type === errorScreenType);
}

/** Reports that an error screen shows, and the address that failed. */
export function reportErrorScreen(errorScreenType?: string, errorURL?: string): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ERROR_SCREEN_RENDER,
      eventName: isDeviceBindingError(errorScreenType) ? 'DBError_pg_ld' : 'Error_pg_ld',
      params: { t: now(), errorScreenType, ...(errorURL && { errorURL }) },
    },
    ['ALL'],
  );
}
