import NetInfo from '@react-native-community/netinfo';

import type { PhoneModule } from './PhoneModule';

export const connectivity: PhoneModule<'Connectivity'> = {
  calls: {},
  listen: (_event, listener) => NetInfo.addEventListener(listener),
};
