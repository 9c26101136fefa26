import type { AppLinks, ReactAppShortcuts, UPIPayHandlerModule } from './appEntries';
import type { ActivityStateModule, AppStateMonitor, BackKey, SplashScreen } from './appState';
import type { InAppUpdateModule } from './appUpdate';
import type { Connectivity, NetworkModule, TraceRouteModule } from './connectivity';
import type { ContactsModule } from './contacts';
import type { DeviceModule } from './device';
import type { RiloUpiHandlerModule } from './npciLibrary';
import type {
  BranchSdk,
  FirebaseAnalytics,
  FirebaseCrashlytics,
  MoEngageSdk,
  NewRelicAgent,
  VurorovInsight,
} from './outsideServices';
import type { UpswingSdkModule } from './partnerCards';
import type { Permissions } from './permissions';
import type { FirebaseMessaging, LocalNotifications } from './push';
import type { FirebaseRemoteConfig, RemoteConfigModule } from './remoteConfig';
import type { GravitySensorModule, ImagePicker, QRScannerModule } from './scanner';
import type { OTPCaptureModule, SMSModule } from './sms';
import type {
  AuthModule,
  CacheFolder,
  Documents,
  EncryptedStorage,
  SecureStorage,
  UserDefaultsModule,
} from './storage';
import type { FreshChat, FreshchatSdk } from './supportChat';
import type {
  ClipboardModule,
  InAppReviewModule,
  KeepAwake,
  PhotoGallery,
  ScreenCapture,
  ShareSheet,
  SoundPlayer,
  SystemBarModule,
  SystemLauncher,
} from './system';
import type { TransactionLedgerModule } from './transactionLedger';

/**
 * All native modules that the app calls, with their names in phone builds. `native/phone`
 * implements some of them with libraries. The others need native code, for which these rules hold:
 *
 * - A build may lack a module or one of its calls. Only the feature that needs it doesn't work
 *   then.
 * - The calls in `native/phone` come first. Native code for the same call, such as its own
 *   biometric check, is only used once that call is removed from `native/phone`.
 * - A call must reject if its work wasn't done. If the user is waiting for it, the app tells them.
 * - A call has to resolve within 5 seconds, unless its contract says otherwise. After that, the app
 *   continues as if the call had failed. If a call opens a screen, it resolves when the screen has
 *   opened, not when it closes.
 * - On Android, React Native refuses a call if the native method has another number of parameters.
 *   The app always passes all parameters that are listed here. Optional ones may be null.
 * - Native code may call a callback only once. A second call ends the app.
 * - All modules share the names of events. A module with events also needs the methods
 *   `addListener` and `removeListeners`, like every React Native module with events.
 * - The messages of errors are sent in reports, so they must not contain tokens, PINs, message
 *   texts or phone numbers.
 */
export interface NativeModules {
  ActivityStateModule: ActivityStateModule;
  AppLinks: AppLinks;
  AppStateMonitor: AppStateMonitor;
  AuthModule: AuthModule;
  BackKey: BackKey;
  BranchSdk: BranchSdk;
  CacheFolder: CacheFolder;
  ClipboardModule: ClipboardModule;
  Connectivity: Connectivity;
  ContactsModule: ContactsModule;
  DeviceModule: DeviceModule;
  Documents: Documents;
  EncryptedStorage: EncryptedStorage;
  FirebaseAnalytics: FirebaseAnalytics;
  FirebaseCrashlytics: FirebaseCrashlytics;
  FirebaseMessaging: FirebaseMessaging;
  FirebaseRemoteConfig: FirebaseRemoteConfig;
  FreshChat: FreshChat;
  FreshchatSdk: FreshchatSdk;
  GravitySensorModule: GravitySensorModule;
  ImagePicker: ImagePicker;
  InAppReviewModule: InAppReviewModule;
  InAppUpdateModule: InAppUpdateModule;
  KeepAwake: KeepAwake;
  LocalNotifications: LocalNotifications;
  MoEngageSdk: MoEngageSdk;
  NetworkModule: NetworkModule;
  NewRelicAgent: NewRelicAgent;
  OTPCaptureModule: OTPCaptureModule;
  Permissions: Permissions;
  PhotoGallery: PhotoGallery;
  QRScannerModule: QRScannerModule;
  ReactAppShortcuts: ReactAppShortcuts;
  RemoteConfigModule: RemoteConfigModule;
  RiloUpiHandlerModule: RiloUpiHandlerModule;
  SMSModule: SMSModule;
  ScreenCapture: ScreenCapture;
  SecureStorage: SecureStorage;
  ShareSheet: ShareSheet;
  SoundPlayer: SoundPlayer;
  SplashScreen: SplashScreen;
  SystemBarModule: SystemBarModule;
  SystemLauncher: SystemLauncher;
  TraceRouteModule: TraceRouteModule;
  TransactionLedgerModule: TransactionLedgerModule;
  UPIPayHandlerModule: UPIPayHandlerModule;
  UpswingSdkModule: UpswingSdkModule;
  UserDefaultsModule: UserDefaultsModule;
  VurorovInsight: VurorovInsight;
}
