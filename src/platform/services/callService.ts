import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { services, type Services } from './services';

/** Calls an upper layer's operation; reports one that nobody has registered, and goes on. */
export function callService<Name extends keyof Services>(
  name: Name,
  ...args: Parameters<Services[Name]>
): ReturnType<Services[Name]> | undefined {
  const operation = services.find(name) as
    | ((...given: Parameters<Services[Name]>) => ReturnType<Services[Name]>)
    | undefined;
  if (!operation) {
    reportMissing({ service: name });
    return undefined;
  }
  return operation(...args);
}

/** Calls an upper layer's operation that nobody waits for; its owner reports its failures. */
export function startService<Name extends keyof Services>(
  name: Name,
  ...args: Parameters<Services[Name]>
): void {
  unawaited(() => callService(name, ...args));
}

/** Tells of something that was asked for and has no owner, as in `{ service: 'openPartnerCards' }`. */
export function reportMissing(what: Record<string, string>): void {
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.APP_ERROR, eventName: 'SERVICE_MISSING', params: what },
    ['Relic'],
  );
}
