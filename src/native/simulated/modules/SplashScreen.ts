/*
 * Keeps whether the splash screen is shown: true after a start, false after hide.
 */
import { defineModule } from '../defineModule';

export const splashScreen = defineModule('SplashScreen', {
  run: { isShown: true },
  calls: (module) => ({ hide: async () => module.change({ isShown: false }) }),
});
