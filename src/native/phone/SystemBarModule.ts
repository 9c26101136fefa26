import { StatusBar } from 'react-native';
import type { PhoneModule } from './PhoneModule';

export const systemBarModule: PhoneModule<'SystemBarModule'> = {
  calls: {
    // On iOS the navigator's screens ask for dark icons whatever is set here.
    setStatusBarTheme: async (isLight) =>
      StatusBar.setBarStyle(isLight ? 'dark-content' : 'light-content', true),
    changeNavigationBarColor: () =>
      Promise.reject(new Error('The navigation bar shows the app behind it, and has no colour')),
  },
};
