import type { Attributes } from '@/native/contracts/outsideServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { sameText } from '@/platform/text/sameText';
import { upcalls } from '@/platform/upcalls/upcalls';

/** Reports a step of the registration with NPCI. `params` must not contain a token or a key. */
export function triggerUPILifecycleEvent(eventName: string, params?: Attributes): void {
  reportEvent('UPI_LIFECYCLE_EVENT', eventName, ['Vurorov', 'Relic'], params);
}

/** The source of a wallet event: the NPCI library (CL), or checks by the app itself. */
export const LiteEventType = sameText('CL', 'OTHERS');
export const LiteStatus = sameText('SUCCESS', 'FAIL');
/** The results of a step of the wallet, for the code that runs the next step. */
export const { SUCCESS, FAIL } = LiteStatus;

/** `detail` must not contain a payload of the library, only whether there was one. */
export function getLiteEventParams(isFromLibrary: boolean, isSuccess: unknown, detail?: string) {
  return {
    liteEventType: isFromLibrary ? LiteEventType.CL : LiteEventType.OTHERS,
    status: isSuccess ? LiteStatus.SUCCESS : LiteStatus.FAIL,
    detail,
  };
}

/** Reports a step of the on-device wallet. */
export function triggerUPILiteLifeCycleEvent(eventName: string, params: Attributes): void {
  reportEvent('UPI_LITE', eventName, ['Relic'], params);
}

/** Reports any other event of the on-device wallet, in the same way. */
export const triggerUPILiteGenericEvent = triggerUPILiteLifeCycleEvent;

upcalls.register('triggerUPILiteGenericEvent', triggerUPILiteGenericEvent);
