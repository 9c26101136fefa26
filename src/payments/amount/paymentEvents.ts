import { EventManager, type AnalyticsSink } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';

/** Tells how a payment fares before it starts. */
export function reportPayment(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[],
): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.TRANSACTION_EVENT,
      eventName: EVENT_TYPE[eventName],
      params,
    },
    sinks,
  );
}
