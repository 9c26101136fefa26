import type { NativeModules } from '../contracts';
import { appStateMonitor } from './AppStateMonitor';
import { connectivity } from './Connectivity';
import { encryptedStorage } from './EncryptedStorage';
import { permissions } from './Permissions';
import type { PhoneModule } from './PhoneModule';
import { secureStorage } from './SecureStorage';

const overLibraries: { [Name in keyof NativeModules]?: PhoneModule<Name> } = {
  AppStateMonitor: appStateMonitor,
  Connectivity: connectivity,
  EncryptedStorage: encryptedStorage,
  Permissions: permissions,
  SecureStorage: secureStorage,
};

/** Native modules that phone builds answer over libraries; the app's native code has the rest. */
export const phoneModules: Partial<Record<string, AnyModule>> = overLibraries;

interface AnyModule {
  calls: object;
  listen?: PhoneModule<never>['listen'];
}
