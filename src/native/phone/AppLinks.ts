import { Linking } from 'react-native';
import type { PhoneModule } from './PhoneModule';

export const appLinks: PhoneModule<'AppLinks'> = {
  calls: { getInitialURL: async () => (await Linking.getInitialURL()) ?? null },
  listen: (event, listener) => {
    const subscription = Linking.addEventListener(event as 'url', listener);
    return () => subscription.remove();
  },
};
