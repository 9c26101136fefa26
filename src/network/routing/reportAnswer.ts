import type { Tracking } from '@/network/wire/Tracking';
import { Branch } from '@/platform/analytics/Branch';
import { EventManager } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import type { Answer } from './Answer';

/** Reports what the server wants known of its answer. */
export function reportAnswer({ context, envelope }: Answer): void {
  Branch.triggerCustomEvent({
    eventName: context?.tracking?.ck,
    eventParams: { ...context?.tracking },
  });
  reportFunctionalEvent(envelope.RESPONSE?.trackingContext?.tracking, {
    requestId: envelope['REQUEST-ID'],
  });
}

/** Reports a step of the product, named by its click key; nothing without tracking. */
export function reportFunctionalEvent(tracking: Tracking | undefined, extra: object = {}): void {
  if (tracking && Object.keys(tracking).length > 0) {
    EventManager.triggerGenericClientEvent(
      {
        eventType: EVENT_TYPE.FUNCTIONAL,
        eventName: `${tracking.ck}_functional`,
        params: { ...extra, ...tracking },
      },
      ['ALL'],
    );
  }
}
