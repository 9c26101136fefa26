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

/** A native module written over a library: its calls, and the events it raises. */
interface PhoneModule<Calls> {
  calls: Calls;
  /** Answers nothing for an event that the library doesn't raise. */
  listen?: (event: string, listener: (payload: unknown) => void) => (() => void) | undefined;
}

const appStates: readonly unknown[] = ['active', 'background', 'inactive'] satisfies AppStateName[];
const encryptedTexts = secureTexts('encrypted-storage');

const overLibraries: { [Name in keyof NativeModules]?: PhoneModule<NativeModules[Name]> } = {
  AppLinks: { calls: appLinks, listen: listenToLinks },
  AppStateMonitor: {
    calls: {},
    listen: (_event, listener) => {
      // The system may not have told yet: code that runs at a launch runs for a screen.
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
      // Names come from the server too; one that the system does not know is "unavailable".
      check: (permission) => check(permission as Permission),
      requestMultiple: (names) => requestMultiple(names as Permission[]),
      requestNotifications: async () => (await requestNotifications()).status,
    },
  },
  PhotoGallery: {
    calls: {
      saveFile: async (address) => {
        const { Asset, requestPermissionsAsync } = await import('expo-media-library');
        // Only to add pictures: the app looks at none.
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
      // On iOS the navigator's screens ask for dark icons whatever is set here.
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
    calls: { fetchOldTransactions: async (count) => needUpcall('bringOlderPayments')(count) },
  },
  UserDefaultsModule: { calls: userDefaultsModule },
};

/** Modules of which libraries answer some calls and events. */
const partlyOverLibraries: {
  [Name in keyof NativeModules]?: PhoneModule<Partial<NativeModules[Name]>>;
} = {
  ActivityStateModule: { calls: activityStateModule, listen: listenToActivity },
  DeviceModule: { calls: deviceModule, listen: listenToDevice },
};

/** Native modules that phone builds answer over libraries; the app's native code has the rest. */
export const phoneModules: Partial<Record<string, PhoneModule<object>>> = {
  ...overLibraries,
  ...partlyOverLibraries,
};
