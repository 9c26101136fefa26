import type { AnalyticsSink } from '@/platform/analytics/AnalyticsSink';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';

/** One of the steps between the start of the app and its first page. */
export function reportLaunch(
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
  sinks: readonly AnalyticsSink[] = ['Vurorov', 'Relic'],
): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.APP_LAUNCH_EVENT,
      eventName: EVENT_TYPE[eventName],
      params,
    },
    sinks,
  );
}
