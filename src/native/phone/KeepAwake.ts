import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import type { PhoneModule } from './PhoneModule';

export const keepAwake: PhoneModule<'KeepAwake'> = {
  calls: {
    activate: () => activateKeepAwakeAsync(),
    deactivate: () => deactivateKeepAwake(),
  },
};
