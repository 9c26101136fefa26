import { NativeEventEmitter, NativeModules } from 'react-native';
import type { Permissions } from './contracts/permissions';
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
 * All that may answer calls to the module: what is written over a library, the app's own native code,
 * and in local builds the simulated phone. The first one that has a call answers it.
 */
export function findNativeModules(name: string): NativeModule[] {
  const found = [callsOverLibraries(name), NativeModules[name], simulatedPhone?.findModule(name)];
  return found.filter((module) => module !== undefined && module !== null);
}

const toReadSimCards = [
  'android.permission.READ_PHONE_STATE',
  'android.permission.READ_PHONE_NUMBERS',
];

/**
 * While the simulated phone provides the SIM cards, it also says whether the app may read them. The
 * real phone would deny it, since nobody has asked its user, and then the app shows users of UPI an
 * error at each start.
 */
function callsOverLibraries(name: string): object | undefined {
  const calls = phoneModules[name]?.calls;
  if (name !== 'Permissions' || !simulatedPhone || NativeModules.DeviceModule) {
    return calls;
  }
  const simulated = simulatedPhone.modules.Permissions.calls;
  const check: Permissions['check'] = (permission) =>
    (toReadSimCards.includes(permission) ? simulated : (calls as Permissions)).check(permission);
  return { ...calls, check };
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
