import { getLinkingURL } from 'expo-linking';
import { Linking, Platform } from 'react-native';
import { APP_LINK_EVENT, type AppLinkEvent, type AppLinks } from '../contracts/appEntries';

let hasLaunched = false;

/**
 * If a link opens the app after Android has ended its process, Android first restores the activity,
 * and then passes the link, which React Native doesn't return in this case. expo-linking returns
 * the newest link of the process, which is only right for the first launch in this process.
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
 * Drops the link with which `expo run:android` and `expo run:ios` open the app. It contains the
 * bundler's address and leads to no page, so a signed-in user would see an empty one.
 */
const forApp = (url?: string | null) => (url?.includes('://?__expo_url=') ? null : (url ?? null));
