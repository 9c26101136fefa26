import { NativeEventEmitter, NativeModules } from 'react-native';
import { phoneModules } from './phone/phoneModules';
import type * as Simulated from './simulated/phone';

type NativeModule = Record<string, unknown>;

// The bundler drops what a constant condition rules out, so the comparison stands here in full: no
// release contains the simulated phone.
const simulatedPhone =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'local'
    ? (require('./simulated/phone') as typeof Simulated).phone
    : undefined;

/**
 * Whoever may answer a call to the module, the first that knows the call doing so: what is written
 * over a library, the app's own native code, and in local builds the simulated phone.
 */
export function findNativeModules(name: string): NativeModule[] {
  const found = [phoneModules[name]?.calls, NativeModules[name], simulatedPhone?.findModule(name)];
  return found.filter((module) => module !== undefined && module !== null);
}

/** Listens to the first of them that raises events. */
export function listenToNative(
  name: string,
  event: string,
  listener: (payload: unknown) => void,
): () => void {
  const stop = phoneModules[name]?.listen?.(event, listener);
  if (stop) {
    return stop;
  }
  const module = NativeModules[name];
  if (module) {
    const subscription = new NativeEventEmitter(module).addListener(event, listener);
    return () => subscription.remove();
  }
  return simulatedPhone?.listen(name, event, listener) ?? (() => undefined);
}
