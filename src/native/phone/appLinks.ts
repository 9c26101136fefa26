import { getLinkingURL } from 'expo-linking';
import { Linking, Platform } from 'react-native';
import { APP_LINK_EVENT, type AppLinkEvent, type AppLinks } from '../contracts/appEntries';

let hasLaunched = false;

/**
 * If a link opens the app after Android has ended its process, the screen returns with the link or the
 * icon that had first opened it, and gets the new link right afterwards. React Native still tells the
 * first one then, so the user would see an old request for a payment in place of the new one.
 * expo-linking keeps the newest link of the process, which is only right for its first launch.
 */
export const appLinks: AppLinks = {
  async getInitialURL() {
    const newest = Platform.OS === 'android' && !hasLaunched ? getLinkingURL() : null;
    hasLaunched = true;
    return forApp(newest ?? (await Linking.getInitialURL()));
  },
};

export function listenToLinks(_event: string, listener: (payload: AppLinkEvent) => void) {
  const subscription = Linking.addEventListener(APP_LINK_EVENT, ({ url }) =>
    listener({ url: forApp(url) }),
  );
  return () => subscription.remove();
}

/**
 * `expo run:android` and `expo run:ios` open the app by a link that names the bundler. It leads to no
 * page, and whoever is signed in would see an empty one.
 */
const forApp = (url?: string | null) => (url?.includes('://?__expo_url=') ? null : (url ?? null));
