import { hide, preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import type { SplashScreen } from '../contracts/appState';

/** Milliseconds in which the picture gives way to the app. */
const FADE = 200;

export const splashScreen: SplashScreen = {
  async keep() {
    // First of all: the picture may go at any moment.
    const isKept = preventAutoHideAsync();
    setOptions({ fade: true, duration: FADE });
    await isKept;
  },
  hide: async () => hide(),
};
