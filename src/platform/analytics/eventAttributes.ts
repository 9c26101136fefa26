import type { Attributes } from '@/native/contracts/analyticsServices';
import { now } from '@/platform/chance/chance';
import { currentState } from '@/platform/store/storeRef';
import { isIOS } from '@/platform/system/platform';
import { NavigationManager } from './NavigationManager';

/** What every event tells beside its own parameters; later fields win over earlier ones. */
export function eventAttributes(type: string, params?: Attributes, time?: number): Attributes {
  return {
    type,
    ...params,
    ...NavigationManager.getNavigationContext(),
    timestamp: time || now(),
    userAgent: userAgent(),
  };
}

/** On iOS New Relic takes the event's own parameters alone, and no empty texts. */
export function newRelicAttributes(attributes: Attributes, params?: Attributes): Attributes {
  if (!isIOS) {
    return attributes;
  }
  const ownAttributes = { ...params, userAgent: attributes.userAgent };
  return Object.fromEntries(Object.entries(ownAttributes).filter(([, value]) => value !== ''));
}

export function userAgent(): string | undefined {
  return currentState()?.Device.riloUA;
}
