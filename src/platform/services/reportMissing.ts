import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';

/** Tells of something that was asked for and has no owner, as in `{ service: 'openCards' }`. */
export function reportMissing(what: Record<string, string>): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.APP_ERROR, eventName: 'SERVICE_MISSING', params: what },
    ['Relic'],
  );
}
