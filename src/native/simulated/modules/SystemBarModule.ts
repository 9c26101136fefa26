/*
 * Keeps the last status bar theme, and the arguments of the last navigation bar call as a plain
 * list.
 */
import { defineModule } from '../defineModule';

export const systemBarModule = defineModule('SystemBarModule', {
  run: { hasDarkIcons: true, navigationBar: [] as unknown[] },
  calls: (module) => ({
    setStatusBarTheme: async (hasDarkIcons) => module.change({ hasDarkIcons }),
    changeNavigationBarColor: async (...navigationBar) => module.change({ navigationBar }),
  }),
});
