import { reportMissing } from './reportMissing';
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
