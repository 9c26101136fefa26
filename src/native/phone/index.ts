import type { NativeModules } from '../contracts';
import { appLinks } from './AppLinks';
import { appStateMonitor } from './AppStateMonitor';
import { backKey } from './BackKey';
import { cacheFolder } from './CacheFolder';
import { connectivity } from './Connectivity';
import { encryptedStorage } from './EncryptedStorage';
import { keepAwake } from './KeepAwake';
import { permissions } from './Permissions';
import type { PhoneModule } from './PhoneModule';
import { photoGallery } from './PhotoGallery';
import { secureStorage } from './SecureStorage';
import { soundPlayer } from './SoundPlayer';
import { systemBarModule } from './SystemBarModule';
import { systemLauncher } from './SystemLauncher';

const overLibraries: { [Name in keyof NativeModules]?: PhoneModule<Name> } = {
  AppLinks: appLinks,
  AppStateMonitor: appStateMonitor,
  BackKey: backKey,
  CacheFolder: cacheFolder,
  Connectivity: connectivity,
  EncryptedStorage: encryptedStorage,
  KeepAwake: keepAwake,
  Permissions: permissions,
  PhotoGallery: photoGallery,
  SecureStorage: secureStorage,
  SoundPlayer: soundPlayer,
  SystemBarModule: systemBarModule,
  SystemLauncher: systemLauncher,
};

/** Native modules that phone builds answer over libraries; the app's native code has the rest. */
export const phoneModules: Partial<Record<string, AnyModule>> = overLibraries;

interface AnyModule {
  calls: object;
  listen?: PhoneModule<never>['listen'];
}
