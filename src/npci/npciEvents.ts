import type { Attributes } from '@/native/contracts/outsideServices';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { sameText } from '@/platform/text/sameText';
import { upcalls } from '@/platform/upcalls/upcalls';

/** Reports a step in the app's standing with NPCI. Never put a token or a key into it. */
export function triggerUPILifecycleEvent(eventName: string, params?: Attributes): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.UPI_LIFECYCLE_EVENT, eventName, params },
    ['Vurorov', 'Relic'],
  );
}

/** Who tells: the library, or the app's own tests. */
export const LiteEventType = sameText('CL', 'OTHERS');
export const LiteStatus = sameText('SUCCESS', 'FAIL');
/** How a step of the wallet ended, for who takes the next one. */
export const { SUCCESS, FAIL } = LiteStatus;

/** The detail must never hold a payload of the library, only whether there was one. */
export function getLiteEventParams(isFromLibrary: boolean, isSuccess: unknown, detail?: string) {
  return {
    liteEventType: isFromLibrary ? LiteEventType.CL : LiteEventType.OTHERS,
    status: isSuccess ? LiteStatus.SUCCESS : LiteStatus.FAIL,
    detail,
  };
}

/** Reports a step of the on-device wallet. */
export function triggerUPILiteLifeCycleEvent(eventName: string, params: Attributes): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.UPI_LITE, eventName, params },
    ['Relic'],
  );
}

/** The same for what is no step of its life. */
export const triggerUPILiteGenericEvent = triggerUPILiteLifeCycleEvent;

upcalls.register('triggerUPILiteGenericEvent', triggerUPILiteGenericEvent);
