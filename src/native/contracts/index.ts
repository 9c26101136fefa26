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
 * Every native module that the app calls, by the name under which a phone build has it. Libraries
 * answer some (`native/phone`); the others need native code. Whoever writes it has to know:
 *
 * - A build may lack a module, or a call of it: that costs the feature behind it and nothing else.
 * - What `native/phone` answers over a library is asked first. Native code that answers the same call,
 *   such as a biometric check of its own, is only heard once that answer is removed there.
 * - A call rejects when its work wasn't done. Where the user waits for it, they are told.
 * - Unless a contract says otherwise, a call answers within 5 seconds; after that the app goes on as
 *   if it had failed. So a call that opens a screen answers when that is open, not when it closes.
 * - On Android, React Native refuses a call whose native method takes another number of arguments.
 *   The app always passes all that stand here; an optional one may be null.
 * - Native code may call a function that it was given only once: a second call ends the app.
 * - The names of events are shared by all modules. A module that raises any also needs the methods
 *   `addListener` and `removeListeners`, as each React Native module with events does.
 * - Errors end up in reports, so their messages hold no token, PIN, message text or number.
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
