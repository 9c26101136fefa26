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

/** Every native module that the app calls, by the name under which a phone build has it. */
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
