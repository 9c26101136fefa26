import { NativeEventEmitter, NativeModules } from 'react-native';
import type { Permissions } from './contracts/permissions';
import { phoneModules } from './phone/phoneModules';
import type * as Simulated from './simulated/phone';

type NativeModule = Record<string, unknown>;

// Releases don't contain the simulated phone, because the bundler removes code behind a condition
// that is always false. For that, the whole comparison has to be written here.
const simulatedPhone =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'local'
    ? (require('./simulated/phone') as typeof Simulated).phone
    : undefined;

/**
 * Returns everything that may answer calls to the module: our code over a library, the app's own
 * native code, and in local builds the simulated phone. The first one that has a call answers it.
 */
export function findNativeModules(name: string): NativeModule[] {
  const found = [callsOverLibraries(name), NativeModules[name], simulatedPhone?.findModule(name)];
  return found.filter((module) => module !== undefined && module !== null);
}

const simCardPermissions = [
  'android.permission.READ_PHONE_STATE',
  'android.permission.READ_PHONE_NUMBERS',
];

/**
 * Returns our calls over a library. If the SIM cards are simulated, the permission to read them is
 * too. The real phone would deny it, because its user was never asked, and the app would show an
 * error to users of UPI at each start.
 */
function callsOverLibraries(name: string): object | undefined {
  const calls = phoneModules[name]?.calls;
  if (name !== 'Permissions' || !simulatedPhone || NativeModules.DeviceModule) {
    return calls;
  }
  const simulated = simulatedPhone.modules.Permissions.calls;
  const check: Permissions['check'] = (permission) =>
    (simCardPermissions.includes(permission) ? simulated : (calls as Permissions)).check(
      permission,
    );
  return { ...calls, check };
}

/** Listens to an event of the first of these modules that raises it. */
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
