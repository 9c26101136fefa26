import type { NativeModules } from '../contracts';

/** A native module written over a library: its calls, and the events it raises. */
export interface PhoneModule<Name extends keyof NativeModules> {
  calls: NativeModules[Name];
  listen?: (event: string, listener: (payload: unknown) => void) => () => void;
}
