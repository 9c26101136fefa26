import type { ModuleName, SimulatedModule } from './defineModule';
import { activityStateModule } from './modules/ActivityStateModule';
import { appLinks } from './modules/AppLinks';
import { appStateMonitor } from './modules/AppStateMonitor';
import { authModule } from './modules/AuthModule';
import { backKey } from './modules/BackKey';
import { branchSdk } from './modules/BranchSdk';
import { cacheFolder } from './modules/CacheFolder';
import { clipboardModule } from './modules/ClipboardModule';
import { connectivity } from './modules/Connectivity';
import { deviceModule } from './modules/DeviceModule';
import { encryptedStorage } from './modules/EncryptedStorage';
import { firebaseAnalytics } from './modules/FirebaseAnalytics';
import { firebaseCrashlytics } from './modules/FirebaseCrashlytics';
import { firebaseMessaging } from './modules/FirebaseMessaging';
import { firebaseRemoteConfig } from './modules/FirebaseRemoteConfig';
import { keepAwake } from './modules/KeepAwake';
import { localNotifications } from './modules/LocalNotifications';
import { moEngageSdk } from './modules/MoEngageSdk';
import { newRelicAgent } from './modules/NewRelicAgent';
import { otpCaptureModule } from './modules/OTPCaptureModule';
import { permissions } from './modules/Permissions';
import { photoGallery } from './modules/PhotoGallery';
import { qrScannerModule } from './modules/QRScannerModule';
import { reactAppShortcuts } from './modules/ReactAppShortcuts';
import { remoteConfigModule } from './modules/RemoteConfigModule';
import { riloUpiHandlerModule } from './modules/RiloUpiHandlerModule';
import { secureStorage } from './modules/SecureStorage';
import { smsModule } from './modules/SMSModule';
import { soundPlayer } from './modules/SoundPlayer';
import { splashScreen } from './modules/SplashScreen';
import { systemBarModule } from './modules/SystemBarModule';
import { systemLauncher } from './modules/SystemLauncher';
import { traceRouteModule } from './modules/TraceRouteModule';
import { userDefaultsModule } from './modules/UserDefaultsModule';
import { vurorovInsight } from './modules/VurorovInsight';

/** Every module of the simulated phone. */
export const modules = {
  ActivityStateModule: activityStateModule,
  AppLinks: appLinks,
  AppStateMonitor: appStateMonitor,
  AuthModule: authModule,
  BackKey: backKey,
  BranchSdk: branchSdk,
  CacheFolder: cacheFolder,
  ClipboardModule: clipboardModule,
  Connectivity: connectivity,
  DeviceModule: deviceModule,
  EncryptedStorage: encryptedStorage,
  FirebaseAnalytics: firebaseAnalytics,
  FirebaseCrashlytics: firebaseCrashlytics,
  FirebaseMessaging: firebaseMessaging,
  FirebaseRemoteConfig: firebaseRemoteConfig,
  KeepAwake: keepAwake,
  LocalNotifications: localNotifications,
  MoEngageSdk: moEngageSdk,
  NewRelicAgent: newRelicAgent,
  OTPCaptureModule: otpCaptureModule,
  Permissions: permissions,
  PhotoGallery: photoGallery,
  QRScannerModule: qrScannerModule,
  ReactAppShortcuts: reactAppShortcuts,
  RemoteConfigModule: remoteConfigModule,
  RiloUpiHandlerModule: riloUpiHandlerModule,
  SMSModule: smsModule,
  SecureStorage: secureStorage,
  SoundPlayer: soundPlayer,
  SplashScreen: splashScreen,
  SystemBarModule: systemBarModule,
  SystemLauncher: systemLauncher,
  TraceRouteModule: traceRouteModule,
  UserDefaultsModule: userDefaultsModule,
  VurorovInsight: vurorovInsight,
} satisfies { [Name in ModuleName]: Pick<SimulatedModule<Name, unknown>, 'calls'> };
