import type { PushMessage } from '../../contracts/FirebaseMessaging';
import { defineModule } from '../defineModule';

export const firebaseMessaging = defineModule('FirebaseMessaging', {
  /** The message whose notification the next start of the app comes from. */
  kept: { tapped: null as PushMessage | null },
  calls: (module) => ({
    getInitialNotification: async () => {
      const { tapped } = module.state;
      module.change({ tapped: null });
      return tapped;
    },
  }),
});
