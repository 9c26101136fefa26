import type { Attributes } from '@/native/contracts/analyticsServices';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';

/** Reports a step in the app's standing with NPCI. Never put a token or a key into it. */
export function triggerUPILifecycleEvent(eventName: string, params?: Attributes): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.UPI_LIFECYCLE_EVENT, eventName, params },
    ['Vurorov', 'Relic'],
  );
}
