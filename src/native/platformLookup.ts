import { NativeEventEmitter, NativeModules } from 'react-native';
import { phoneModules } from './phone/phoneModules';

/** Phone builds: modules written over a library first, then the app's own native code by name. */
export function findNativeModule(name: string): Record<string, unknown> | undefined {
  return phoneModules[name]?.calls ?? NativeModules[name];
}

export function listenToNative(
  name: string,
  event: string,
  listener: (payload: unknown) => void,
): () => void {
  const overLibrary = phoneModules[name];
  if (overLibrary) {
    return overLibrary.listen?.(event, listener) ?? (() => undefined);
  }
  const module = NativeModules[name];
  if (!module) {
    return () => undefined;
  }
  const subscription = new NativeEventEmitter(module).addListener(event, listener);
  return () => subscription.remove();
}
