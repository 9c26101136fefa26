import type { NotificationChannel, PushMessage, ShownNotification } from '@/native/contracts/push';
import { defineModule } from '../defineModule';

type BackgroundHandler = (message?: PushMessage) => Promise<void>;

export const firebaseMessaging = defineModule('FirebaseMessaging', {
  kept: {
    token: 'push-token-1',
    isRegistered: false,
    /** The message whose notification the next start of the app comes from. */
    tapped: null as PushMessage | null,
  },
  run: { inBackground: null as BackgroundHandler | null },
  calls: (module) => ({
    isRegistered: async () => module.state.isRegistered,
    register: async () => module.change({ isRegistered: true }),
    getToken: async () => module.state.token,
    getInitialNotification: async () => {
      const { tapped } = module.state;
      module.change({ tapped: null });
      return tapped;
    },
    handleInBackground: async (inBackground) => module.change({ inBackground }),
  }),
});

export const localNotifications = defineModule('LocalNotifications', {
  kept: {
    channels: [] as NotificationChannel[],
    /** Those on the phone, oldest first. */
    shown: [] as ShownNotification[],
    /** The one whose press the next start of the app comes from. */
    pressed: null as ShownNotification | null,
  },
  calls: (module) => ({
    createChannel: async (channel) => {
      const others = module.state.channels.filter(({ id }) => id !== channel.id);
      module.change({ channels: [...others, channel] });
    },
    show: async (notification) => module.change({ shown: [...module.state.shown, notification] }),
    getInitialNotification: async () => {
      const { pressed } = module.state;
      module.change({ pressed: null });
      return pressed;
    },
    cancelAll: async () => module.change({ shown: [] }),
  }),
});
