import type { ActivityStateModule } from './ActivityStateModule';
import type {
  BranchSdk,
  FirebaseAnalytics,
  FirebaseCrashlytics,
  NewRelicAgent,
  VurorovInsight,
} from './analyticsServices';
import type { AppLinks } from './AppLinks';
import type { AppStateMonitor } from './AppStateMonitor';
import type { AuthModule } from './AuthModule';
import type { BackKey } from './BackKey';
import type { CacheFolder } from './CacheFolder';
import type { ClipboardModule } from './ClipboardModule';
import type { Connectivity } from './Connectivity';
import type { DeviceModule } from './DeviceModule';
import type { EncryptedStorage } from './EncryptedStorage';
import type { FirebaseMessaging } from './FirebaseMessaging';
import type { FirebaseRemoteConfig } from './FirebaseRemoteConfig';
import type { KeepAwake } from './KeepAwake';
import type { LocalNotifications } from './LocalNotifications';
import type { MoEngageSdk } from './MoEngageSdk';
import type { OTPCaptureModule } from './OTPCaptureModule';
import type { Permissions } from './Permissions';
import type { PhotoGallery } from './PhotoGallery';
import type { QRScannerModule } from './QRScannerModule';
import type { ReactAppShortcuts } from './ReactAppShortcuts';
import type { RemoteConfigModule } from './RemoteConfigModule';
import type { RiloUpiHandlerModule } from './RiloUpiHandlerModule';
import type { SecureStorage } from './SecureStorage';
import type { SMSModule } from './SMSModule';
import type { SoundPlayer } from './SoundPlayer';
import type { SplashScreen } from './SplashScreen';
import type { SystemBarModule } from './SystemBarModule';
import type { SystemLauncher } from './SystemLauncher';
import type { TraceRouteModule } from './TraceRouteModule';
import type { UserDefaultsModule } from './UserDefaultsModule';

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
  DeviceModule: DeviceModule;
  EncryptedStorage: EncryptedStorage;
  FirebaseAnalytics: FirebaseAnalytics;
  FirebaseCrashlytics: FirebaseCrashlytics;
  FirebaseMessaging: FirebaseMessaging;
  FirebaseRemoteConfig: FirebaseRemoteConfig;
  KeepAwake: KeepAwake;
  LocalNotifications: LocalNotifications;
  MoEngageSdk: MoEngageSdk;
  NewRelicAgent: NewRelicAgent;
  OTPCaptureModule: OTPCaptureModule;
  Permissions: Permissions;
  PhotoGallery: PhotoGallery;
  QRScannerModule: QRScannerModule;
  ReactAppShortcuts: ReactAppShortcuts;
  RemoteConfigModule: RemoteConfigModule;
  RiloUpiHandlerModule: RiloUpiHandlerModule;
  SMSModule: SMSModule;
  SecureStorage: SecureStorage;
  SoundPlayer: SoundPlayer;
  SplashScreen: SplashScreen;
  SystemBarModule: SystemBarModule;
  SystemLauncher: SystemLauncher;
  TraceRouteModule: TraceRouteModule;
  UserDefaultsModule: UserDefaultsModule;
  VurorovInsight: VurorovInsight;
}
