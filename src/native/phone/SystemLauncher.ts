import { Linking } from 'react-native';
import type { PhoneModule } from './PhoneModule';

export const systemLauncher: PhoneModule<'SystemLauncher'> = {
  calls: {
    openUrl: async (url) => {
      await Linking.openURL(url);
    },
    openAppSettings: () => Linking.openSettings(),
  },
};
