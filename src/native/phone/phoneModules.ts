import NetInfo from '@react-native-community/netinfo';
import { File, Paths } from 'expo-file-system';
import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { AppState, BackHandler, Linking, StatusBar } from 'react-native';
import { check, type Permission, requestMultiple } from 'react-native-permissions';
import type { NativeModules } from '../contracts';
import type { AppStateName } from '../contracts/appState';
import { secureRecords } from '../secureRecords';
import { secureTexts } from './secureTexts';
import { soundPlayer } from './SoundPlayer';

/** A native module written over a library: its calls, and the events it raises. */
export interface PhoneModule<Name extends keyof NativeModules> {
  calls: NativeModules[Name];
  listen?: (event: string, listener: (payload: unknown) => void) => () => void;
}

const appLinks: PhoneModule<'AppLinks'> = {
  calls: { getInitialURL: async () => (await Linking.getInitialURL()) ?? null },
  listen: (event, listener) => {
    const subscription = Linking.addEventListener(event as 'url', listener);
    return () => subscription.remove();
  },
};

const names: readonly unknown[] = ['active', 'background', 'inactive'] satisfies AppStateName[];

const appStateMonitor: PhoneModule<'AppStateMonitor'> = {
  calls: {},
  listen: (_event, listener) => {
    // The system may not have told yet: code that runs at a launch runs for a screen.
    listener(names.includes(AppState.currentState) ? AppState.currentState : 'active');
    const subscription = AppState.addEventListener('change', (state) => {
      if (names.includes(state)) {
        listener(state);
      }
    });
    return () => subscription.remove();
  },
};

const backKey: PhoneModule<'BackKey'> = {
  calls: {},
  listen: (_event, listener) => {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      listener(undefined);
      return true;
    });
    return () => subscription.remove();
  },
};

const cacheFolder: PhoneModule<'CacheFolder'> = {
  calls: {
    writeFile: async (name, content) => {
      const file = new File(Paths.cache, name);
      await file.write(content, { encoding: 'base64' });
      return file.uri;
    },
  },
};

const connectivity: PhoneModule<'Connectivity'> = {
  calls: {
    getIpAddress: async () => {
      const { details } = await NetInfo.fetch();
      const { ipAddress } = (details ?? {}) as { ipAddress?: string | null };
      return ipAddress ?? undefined;
    },
  },
  listen: (_event, listener) => NetInfo.addEventListener(listener),
};

const keepAwake: PhoneModule<'KeepAwake'> = {
  calls: {
    activate: () => activateKeepAwakeAsync(),
    deactivate: () => deactivateKeepAwake(),
  },
};

const permissions: PhoneModule<'Permissions'> = {
  calls: {
    // Names come from the server too; one that the system does not know is "unavailable".
    check: (permission) => check(permission as Permission),
    requestMultiple: (names) => requestMultiple(names as Permission[]),
  },
};

const photoGallery: PhoneModule<'PhotoGallery'> = {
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
};

const texts = secureTexts('encrypted-storage');

const encryptedStorage: PhoneModule<'EncryptedStorage'> = {
  calls: {
    setItem: (key, text) => texts.set(key, text).then(() => true),
    getItem: texts.get,
    removeItem: (key) => texts.delete(key).then(() => true),
    clear: () => texts.clear().then(() => true),
  },
};

const secureStorage: PhoneModule<'SecureStorage'> = {
  calls: secureRecords(secureTexts('secure-storage')),
};

const systemBarModule: PhoneModule<'SystemBarModule'> = {
  calls: {
    // On iOS the navigator's screens ask for dark icons whatever is set here.
    setStatusBarTheme: async (isLight) =>
      StatusBar.setBarStyle(isLight ? 'dark-content' : 'light-content', true),
    changeNavigationBarColor: () =>
      Promise.reject(new Error('The navigation bar shows the app behind it, and has no colour')),
  },
};

const systemLauncher: PhoneModule<'SystemLauncher'> = {
  calls: {
    openUrl: async (url) => {
      await Linking.openURL(url);
    },
    openAppSettings: () => Linking.openSettings(),
  },
};

const overLibraries: { [Name in keyof NativeModules]?: PhoneModule<Name> } = {
  AppLinks: appLinks,
  AppStateMonitor: appStateMonitor,
  BackKey: backKey,
  CacheFolder: cacheFolder,
  Connectivity: connectivity,
  EncryptedStorage: encryptedStorage,
  KeepAwake: keepAwake,
  Permissions: permissions,
  PhotoGallery: photoGallery,
  SecureStorage: secureStorage,
  SoundPlayer: soundPlayer,
  SystemBarModule: systemBarModule,
  SystemLauncher: systemLauncher,
};

/** Native modules that phone builds answer over libraries; the app's native code has the rest. */
export const phoneModules: Partial<Record<string, AnyModule>> = overLibraries;

interface AnyModule {
  calls: object;
  listen?: PhoneModule<never>['listen'];
}
