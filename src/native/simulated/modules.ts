import type { ModuleName, SimulatedModule } from './defineModule';
import { activityStateModule } from './modules/ActivityStateModule';
import { appStateMonitor } from './modules/AppStateMonitor';
import { branchSdk } from './modules/BranchSdk';
import { clipboardModule } from './modules/ClipboardModule';
import { connectivity } from './modules/Connectivity';
import { deviceModule } from './modules/DeviceModule';
import { encryptedStorage } from './modules/EncryptedStorage';
import { firebaseAnalytics } from './modules/FirebaseAnalytics';
import { firebaseCrashlytics } from './modules/FirebaseCrashlytics';
import { firebaseRemoteConfig } from './modules/FirebaseRemoteConfig';
import { newRelicAgent } from './modules/NewRelicAgent';
import { otpCaptureModule } from './modules/OTPCaptureModule';
import { permissions } from './modules/Permissions';
import { reactAppShortcuts } from './modules/ReactAppShortcuts';
import { remoteConfigModule } from './modules/RemoteConfigModule';
import { secureStorage } from './modules/SecureStorage';
import { systemBarModule } from './modules/SystemBarModule';
import { userDefaultsModule } from './modules/UserDefaultsModule';
import { vurorovInsight } from './modules/VurorovInsight';

/** Every module of the simulated phone. */
export const modules = {
  ActivityStateModule: activityStateModule,
  AppStateMonitor: appStateMonitor,
  BranchSdk: branchSdk,
  ClipboardModule: clipboardModule,
  Connectivity: connectivity,
  DeviceModule: deviceModule,
  EncryptedStorage: encryptedStorage,
  FirebaseAnalytics: firebaseAnalytics,
  FirebaseCrashlytics: firebaseCrashlytics,
  FirebaseRemoteConfig: firebaseRemoteConfig,
  NewRelicAgent: newRelicAgent,
  OTPCaptureModule: otpCaptureModule,
  Permissions: permissions,
  ReactAppShortcuts: reactAppShortcuts,
  RemoteConfigModule: remoteConfigModule,
  SecureStorage: secureStorage,
  SystemBarModule: systemBarModule,
  UserDefaultsModule: userDefaultsModule,
  VurorovInsight: vurorovInsight,
} satisfies { [Name in ModuleName]: Pick<SimulatedModule<Name, unknown>, 'calls'> };
