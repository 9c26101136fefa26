import type { ModuleName, SimulatedModule } from '../defineModule';
import { riloUpiHandlerModule } from '../npci/npciLibrary';
import { appLinks, reactAppShortcuts, upiPayHandlerModule } from './appEntries';
import { activityStateModule, appStateMonitor, backKey, splashScreen } from './appState';
import { inAppUpdateModule } from './appUpdate';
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
import { upswingSdkModule } from './partnerCards';
import { permissions } from './permissions';
import { firebaseMessaging, localNotifications } from './push';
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
import { freshChat, freshchatSdk } from './supportChat';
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
  FreshChat: freshChat,
  FreshchatSdk: freshchatSdk,
  GravitySensorModule: gravitySensorModule,
  ImagePicker: imagePicker,
  InAppReviewModule: inAppReviewModule,
  InAppUpdateModule: inAppUpdateModule,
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
  UpswingSdkModule: upswingSdkModule,
  UserDefaultsModule: userDefaultsModule,
  VurorovInsight: vurorovInsight,
} satisfies { [Name in ModuleName]: Pick<SimulatedModule<Name, unknown>, 'calls'> };
