import type { NativeModules } from './contracts';
import { findNativeModules, listenToNative } from './platformLookup';
import { UnknownToLibrary } from './UnknownToLibrary';

type Module = Record<string, unknown>;

/**
 * Returns a native module by its name. The module is only looked up when one of its functions is
 * called, so this also works before the phone is ready. If the module or the function is missing,
 * the call rejects with an error that names it.
 */
export function nativeModule<Name extends keyof NativeModules>(name: Name): NativeModules[Name] {
  const calls = new Map<string, unknown>();
  const handler: ProxyHandler<Module> = {
    get: (_, property) => {
      // If the proxy had a `then`, `await` would treat it as a promise.
      if (typeof property !== 'string' || property === 'then') {
        return undefined;
      }
      if (!calls.has(property)) {
        calls.set(property, (...args: unknown[]) => call(name, property, args));
      }
      return calls.get(property);
    },
  };
  return new Proxy<Module>({}, handler) as NativeModules[Name];
}

/** Whether the module in the running build has the call. Some builds lack it. */
export function hasNativeCall<Name extends keyof NativeModules>(
  name: Name,
  property: keyof NativeModules[Name] & string,
): boolean {
  return findNativeModules(name).some((module) => typeof module[property] === 'function');
}

/** Listens to an event that a native module raises, until the returned function is called. */
export function onNativeEvent<Payload>(
  name: keyof NativeModules,
  event: string,
  listener: (payload: Payload) => void,
): () => void {
  return listenToNative(name, event, (payload) => listener(payload as Payload));
}

async function call(name: string, property: string, args: unknown[]): Promise<unknown> {
  const modules = findNativeModules(name);
  let failure = new Error(
    `Native module ${name}${modules.length > 0 ? ` has no ${property}` : ' is missing'}`,
  );
  for (const module of modules) {
    const operation = module[property];
    if (typeof operation === 'function') {
      try {
        return await operation.apply(module, args);
      } catch (error) {
        if (!(error instanceof UnknownToLibrary)) {
          throw error;
        }
        failure = error;
      }
    }
  }
  throw failure;
}
