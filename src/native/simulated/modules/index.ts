import type { ModuleName, SimulatedModule } from '../defineModule';
import { riloUpiHandlerModule } from '../npci/npciLibrary';
import {
  appLinks,
  firebaseMessaging,
  localNotifications,
  reactAppShortcuts,
  upiPayHandlerModule,
} from './appEntries';
import { activityStateModule, appStateMonitor, backKey, splashScreen } from './appState';
import { connectivity, networkModule, traceRouteModule } from './connectivity';
import { contactsModule } from './contacts';
import { deviceModule } from './device';
import { documents } from './documents';
import {
  branchSdk,
  firebaseAnalytics,
  firebaseCrashlytics,
  moEngageSdk,
  newRelicAgent,
  vurorovInsight,
} from './outsideServices';
import { permissions } from './permissions';
import { firebaseRemoteConfig, remoteConfigModule } from './remoteConfig';
import { gravitySensorModule, imagePicker, qrScannerModule } from './scanner';
import { otpCaptureModule, smsModule } from './sms';
import {
  authModule,
  cacheFolder,
  encryptedStorage,
  secureStorage,
  userDefaultsModule,
} from './storage';
import {
  clipboardModule,
  inAppReviewModule,
  keepAwake,
  photoGallery,
  screenCapture,
  shareSheet,
  soundPlayer,
  systemBarModule,
  systemLauncher,
} from './system';
import { transactionLedgerModule } from './transactionLedger';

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
  ContactsModule: contactsModule,
  DeviceModule: deviceModule,
  Documents: documents,
  EncryptedStorage: encryptedStorage,
  FirebaseAnalytics: firebaseAnalytics,
  FirebaseCrashlytics: firebaseCrashlytics,
  FirebaseMessaging: firebaseMessaging,
  FirebaseRemoteConfig: firebaseRemoteConfig,
  GravitySensorModule: gravitySensorModule,
  ImagePicker: imagePicker,
  InAppReviewModule: inAppReviewModule,
  KeepAwake: keepAwake,
  LocalNotifications: localNotifications,
  MoEngageSdk: moEngageSdk,
  NetworkModule: networkModule,
  NewRelicAgent: newRelicAgent,
  OTPCaptureModule: otpCaptureModule,
  Permissions: permissions,
  PhotoGallery: photoGallery,
  QRScannerModule: qrScannerModule,
  ReactAppShortcuts: reactAppShortcuts,
  RemoteConfigModule: remoteConfigModule,
  RiloUpiHandlerModule: riloUpiHandlerModule,
  SMSModule: smsModule,
  ScreenCapture: screenCapture,
  SecureStorage: secureStorage,
  ShareSheet: shareSheet,
  SoundPlayer: soundPlayer,
  SplashScreen: splashScreen,
  SystemBarModule: systemBarModule,
  SystemLauncher: systemLauncher,
  TraceRouteModule: traceRouteModule,
  TransactionLedgerModule: transactionLedgerModule,
  UPIPayHandlerModule: upiPayHandlerModule,
  UserDefaultsModule: userDefaultsModule,
  VurorovInsight: vurorovInsight,
} satisfies { [Name in ModuleName]: Pick<SimulatedModule<Name, unknown>, 'calls'> };
