import { hide, preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import type { SplashScreen } from '../contracts/appState';

/** Milliseconds in which the picture fades out. */
const FADE = 200;

export const splashScreen: SplashScreen = {
  async keep() {
    // This has to be called first, because the picture may disappear at any moment.
    const isKept = preventAutoHideAsync();
    setOptions({ fade: true, duration: FADE });
    await isKept;
  },
  hide: async () => hide(),
};
