import type { ActivityStateModule } from './ActivityStateModule';
import type {
  BranchSdk,
  FirebaseAnalytics,
  FirebaseCrashlytics,
  NewRelicAgent,
  VurorovInsight,
} from './analyticsServices';
import type { AppStateMonitor } from './AppStateMonitor';
import type { ClipboardModule } from './ClipboardModule';
import type { Connectivity } from './Connectivity';
import type { DeviceModule } from './DeviceModule';
import type { EncryptedStorage } from './EncryptedStorage';
import type { FirebaseRemoteConfig } from './FirebaseRemoteConfig';
import type { OTPCaptureModule } from './OTPCaptureModule';
import type { Permissions } from './Permissions';
import type { ReactAppShortcuts } from './ReactAppShortcuts';
import type { RemoteConfigModule } from './RemoteConfigModule';
import type { SecureStorage } from './SecureStorage';
import type { SystemBarModule } from './SystemBarModule';
import type { UserDefaultsModule } from './UserDefaultsModule';

/** Every native module that the app calls, by the name under which a phone build has it. */
export interface NativeModules {
  ActivityStateModule: ActivityStateModule;
  AppStateMonitor: AppStateMonitor;
  BranchSdk: BranchSdk;
  ClipboardModule: ClipboardModule;
  Connectivity: Connectivity;
  DeviceModule: DeviceModule;
  EncryptedStorage: EncryptedStorage;
  FirebaseAnalytics: FirebaseAnalytics;
  FirebaseCrashlytics: FirebaseCrashlytics;
  FirebaseRemoteConfig: FirebaseRemoteConfig;
  NewRelicAgent: NewRelicAgent;
  OTPCaptureModule: OTPCaptureModule;
  Permissions: Permissions;
  ReactAppShortcuts: ReactAppShortcuts;
  RemoteConfigModule: RemoteConfigModule;
  SecureStorage: SecureStorage;
  SystemBarModule: SystemBarModule;
  UserDefaultsModule: UserDefaultsModule;
  VurorovInsight: VurorovInsight;
}
