import {
  MESSAGE_EVENT,
  NOTIFICATION_OPENED_EVENT,
  NOTIFICATION_PRESSED_EVENT,
  TOKEN_EVENT,
  type NotificationChannel,
  type PushMessage,
  type ShownNotification,
} from '@/native/contracts/push';
import { createSignal } from '../../signal';
import { defineModule } from '../defineModule';
import { appStateMonitor } from './appState';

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

/** One on the phone. The system shows that of a message while the app isn't in front. */
interface PhoneNotification extends ShownNotification {
  shownBy: 'system' | 'app' | 'chat';
}

export const localNotifications = defineModule('LocalNotifications', {
  kept: {
    channels: [] as NotificationChannel[],
    /** All that are on the phone, oldest first. */
    shown: [] as PhoneNotification[],
    /** The one whose press the next start of the app comes from. */
    pressed: null as ShownNotification | null,
  },
  calls: (module) => ({
    createChannel: async (channel) => {
      const others = module.state.channels.filter(({ id }) => id !== channel.id);
      module.change({ channels: [...others, channel] });
    },
    show: async (notification) => showNotification({ ...notification, shownBy: 'app' }),
    getInitialNotification: async () => {
      const { pressed } = module.state;
      module.change({ pressed: null });
      return pressed;
    },
    cancelAll: async () => module.change({ shown: [] }),
  }),
});

export function showNotification(notification: PhoneNotification): void {
  localNotifications.change({ shown: [...localNotifications.state.shown, notification] });
}

export function receivePush(message: PushMessage): void {
  if (appStateMonitor.state.place === 'active') {
    firebaseMessaging.raise(MESSAGE_EVENT, message);
    return;
  }
  const { notification, data } = message;
  if (notification) {
    const { title, body, android } = notification;
    showNotification({ title, body, channelId: android?.channelId, data, shownBy: 'system' });
  }
  void firebaseMessaging.state.inBackground?.(message);
}

/** From now on messages to the former token reach nobody. */
export function renewPushToken(): void {
  const [number = '1'] = /\d+$/.exec(firebaseMessaging.state.token) ?? [];
  const token = `push-token-${Number(number) + 1}`;
  firebaseMessaging.change({ token });
  firebaseMessaging.raise(TOKEN_EVENT, token);
}

/** The app isn't told of its presses. */
export const chatNotificationPressed = createSignal<void>();

/** The person taps a notification: it goes, and the running app comes to the front. */
export function openNotification(notification: PhoneNotification): void {
  takeAway(notification);
  const { shownBy, ...shown } = notification;
  if (shownBy === 'system') {
    firebaseMessaging.raise(NOTIFICATION_OPENED_EVENT, messageOf(shown));
  } else if (shownBy === 'app') {
    localNotifications.raise(NOTIFICATION_PRESSED_EVENT, { notification: shown });
  } else {
    chatNotificationPressed.send();
  }
  appStateMonitor.change({ place: 'active' });
}

/** The person taps it while the app doesn't run: the next start comes from it. */
export function startFromNotification(notification: PhoneNotification): void {
  takeAway(notification);
  const { shownBy, ...shown } = notification;
  if (shownBy === 'system') {
    firebaseMessaging.change({ tapped: messageOf(shown) });
  } else if (shownBy === 'app') {
    localNotifications.change({ pressed: shown });
  }
}

function takeAway(notification: PhoneNotification): void {
  const { shown } = localNotifications.state;
  localNotifications.change({ shown: shown.filter((one) => one !== notification) });
}

const messageOf = ({ title, body, channelId, data }: ShownNotification): PushMessage => ({
  notification: { title, body, android: { channelId } },
  data,
});
