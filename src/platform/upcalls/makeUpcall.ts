import { reportEvent } from '@/platform/analytics/EventManager';
import { unawaited } from '@/platform/async';
import { upcalls, type Upcalls } from './upcalls';

/** Calls an operation of an upper layer, or reports that no feature has registered it. */
export function makeUpcall<Name extends keyof Upcalls>(
  name: Name,
  ...args: Parameters<Upcalls[Name]>
): ReturnType<Upcalls[Name]> | undefined {
  const operation = upcalls.find(name) as
    | ((...given: Parameters<Upcalls[Name]>) => ReturnType<Upcalls[Name]>)
    | undefined;
  if (!operation) {
    reportEvent('APP_ERROR', 'SERVICE_MISSING', ['Relic'], { service: name });
    return undefined;
  }
  return operation(...args);
}

/** Does the same without waiting for the end. The owner of the operation has to report failures. */
export function startUpcall<Name extends keyof Upcalls>(
  name: Name,
  ...args: Parameters<Upcalls[Name]>
): void {
  unawaited(() => makeUpcall(name, ...args));
}
