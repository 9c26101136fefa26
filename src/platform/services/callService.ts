import { services, type Services } from './services';

import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EventManager } from '@/platform/analytics/EventManager';

/** Calls an upper layer's operation; reports one that nobody has registered, and goes on. */
export function callService<Name extends keyof Services>(
  name: Name,
  ...args: Parameters<Services[Name]>
): ReturnType<Services[Name]> | undefined {
  const operation = services.find(name) as
    | ((...given: Parameters<Services[Name]>) => ReturnType<Services[Name]>)
    | undefined;
  if (!operation) {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.APP_ERROR,
        eventName: 'SERVICE_MISSING',
        params: { service: name },
      },
      ['Relic'],
    );
    return undefined;
  }
  return operation(...args);
}
