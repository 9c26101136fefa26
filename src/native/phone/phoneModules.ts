import NetInfo from '@react-native-community/netinfo';
import { File, Paths } from 'expo-file-system';
import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { AppState, BackHandler, Linking, StatusBar } from 'react-native';
import {
  check,
  requestMultiple,
  requestNotifications,
  type Permission,
} from 'react-native-permissions';
import { needUpcall } from '@/platform/upcalls/upcalls';
import type { NativeModules } from '../contracts';
import type { AppStateName } from '../contracts/appState';
import { secureRecords } from '../secureRecords';
import { activityStateModule, listenToActivity } from './activityState';
import { appLinks, listenToLinks } from './appLinks';
import { inAppUpdateModule, listenToUpdates } from './appUpdate';
import { clipboardModule } from './clipboard';
import { contactsModule, listenToContacts } from './contacts';
import { deviceModule, listenToDevice } from './device';
import { documents } from './documents';
import { gravitySensorModule, listenToGravity } from './gravitySensor';
import { inAppReviewModule } from './inAppReview';
import { playSound } from './playSound';
import { firebaseMessaging, listenToMessaging, listenToPresses, localNotifications } from './push';
import { imagePicker, listenToScanner, qrScannerModule } from './scannerModules';
import { screenCapture } from './screenCapture';
import { secureTexts } from './secureTexts';
import { shareSheet } from './shareSheet';
import { splashScreen } from './splashScreen';
import { userDefaultsModule } from './userDefaults';

/** A native module that we have implemented with a library. */
interface PhoneModule<Calls> {
  calls: Calls;
  /** Returns `undefined` for an event that the library doesn't raise. */
  listen?: (event: string, listener: (payload: unknown) => void) => (() => void) | undefined;
}

const appStates: readonly unknown[] = ['active', 'background', 'inactive'] satisfies AppStateName[];
const encryptedTexts = secureTexts('encrypted-storage');

const overLibraries: { [Name in keyof NativeModules]?: PhoneModule<NativeModules[Name]> } = {
  AppLinks: { calls: appLinks, listen: listenToLinks },
  AppStateMonitor: {
    calls: {},
    listen: (_event, listener) => {
      // At a launch, the state may still be unknown. The app then runs for a screen, so it is
      // active.
      listener(appStates.includes(AppState.currentState) ? AppState.currentState : 'active');
      const subscription = AppState.addEventListener('change', (state) => {
        if (appStates.includes(state)) {
          listener(state);
        }
      });
      return () => subscription.remove();
    },
  },
  BackKey: {
    calls: {},
    listen: (_event, listener) => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
        listener(undefined);
        return true;
      });
      return () => subscription.remove();
    },
  },
  CacheFolder: {
    calls: {
      writeFile: async (name, content) => {
        const file = new File(Paths.cache, name);
        await file.write(content, { encoding: 'base64' });
        return file.uri;
      },
    },
  },
  ClipboardModule: { calls: clipboardModule },
  Connectivity: {
    calls: {
      getIpAddress: async () => {
        const { details } = await NetInfo.fetch();
        const { ipAddress } = (details ?? {}) as { ipAddress?: string | null };
        return ipAddress ?? undefined;
      },
    },
    listen: (_event, listener) => NetInfo.addEventListener(listener),
  },
  ContactsModule: { calls: contactsModule, listen: listenToContacts },
  Documents: { calls: documents },
  EncryptedStorage: {
    calls: {
      setItem: (key, text) => encryptedTexts.set(key, text).then(() => true),
      getItem: encryptedTexts.get,
      removeItem: (key) => encryptedTexts.delete(key).then(() => true),
      clear: () => encryptedTexts.clear().then(() => true),
    },
  },
  FirebaseMessaging: { calls: firebaseMessaging, listen: listenToMessaging },
  GravitySensorModule: { calls: gravitySensorModule, listen: listenToGravity },
  ImagePicker: { calls: imagePicker },
  InAppReviewModule: { calls: inAppReviewModule },
  InAppUpdateModule: { calls: inAppUpdateModule, listen: listenToUpdates },
  KeepAwake: {
    calls: {
      activate: () => activateKeepAwakeAsync(),
      deactivate: () => deactivateKeepAwake(),
    },
  },
  LocalNotifications: { calls: localNotifications, listen: listenToPresses },
  Permissions: {
    calls: {
      // The server also names permissions. One that the system doesn't know is "unavailable".
      check: (permission) => check(permission as Permission),
      requestMultiple: (names) => requestMultiple(names as Permission[]),
      requestNotifications: async () => (await requestNotifications()).status,
    },
  },
  PhotoGallery: {
    calls: {
      saveFile: async (address) => {
        const { Asset, requestPermissionsAsync } = await import('expo-media-library');
        // The app only asks for the permission to add pictures, because it never reads any.
        const { granted } = await requestPermissionsAsync(true, ['photo']);
        if (!granted) {
          throw new Error('The app may not add pictures');
        }
        await Asset.create(address);
      },
    },
  },
  QRScannerModule: { calls: qrScannerModule, listen: listenToScanner },
  ScreenCapture: { calls: screenCapture },
  SecureStorage: { calls: secureRecords(secureTexts('secure-storage')) },
  ShareSheet: { calls: shareSheet },
  SoundPlayer: { calls: { play: playSound } },
  SplashScreen: { calls: splashScreen },
  SystemBarModule: {
    calls: {
      // On iOS, this has no effect, because the navigator's screens always request dark icons.
      setStatusBarTheme: async (isLight) =>
        StatusBar.setBarStyle(isLight ? 'dark-content' : 'light-content', true),
      changeNavigationBarColor: () =>
        Promise.reject(new Error('The navigation bar shows the app behind it, and has no colour')),
    },
  },
  SystemLauncher: {
    calls: {
      openUrl: async (url) => {
        await Linking.openURL(url);
      },
      openAppSettings: () => Linking.openSettings(),
    },
  },
  TransactionLedgerModule: {
    calls: {
      fetchOldTransactions: async (count) => {
        await needUpcall('bringOlderPayments')(count);
      },
    },
  },
  UserDefaultsModule: { calls: userDefaultsModule },
};

/** Modules that libraries implement only in part. */
const partlyOverLibraries: {
  [Name in keyof NativeModules]?: PhoneModule<Partial<NativeModules[Name]>>;
} = {
  ActivityStateModule: { calls: activityStateModule, listen: listenToActivity },
  DeviceModule: { calls: deviceModule, listen: listenToDevice },
};

/**
 * The native modules that are implemented with libraries. The app's own native code has to provide
 * the rest.
 */
export const phoneModules: Partial<Record<string, PhoneModule<object>>> = {
  ...overLibraries,
  ...partlyOverLibraries,
};
