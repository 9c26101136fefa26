import NetInfo from '@react-native-community/netinfo';
import type { PhoneModule } from './PhoneModule';

export const connectivity: PhoneModule<'Connectivity'> = {
  calls: {
    getIpAddress: async () => {
      const { details } = await NetInfo.fetch();
      const { ipAddress } = (details ?? {}) as { ipAddress?: string | null };
      return ipAddress ?? undefined;
    },
  },
  listen: (_event, listener) => NetInfo.addEventListener(listener),
};
