import { BackHandler } from 'react-native';
import type { PhoneModule } from './PhoneModule';

export const backKey: PhoneModule<'BackKey'> = {
  calls: {},
  listen: (_event, listener) => {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      listener(undefined);
      return true;
    });
    return () => subscription.remove();
  },
};
