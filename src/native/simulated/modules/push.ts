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
    /** The message whose notification was tapped to start the app. */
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

/**
 * A notification on the phone. While the app isn't in front, the system itself shows the
 * notifications of push messages.
 */
interface PhoneNotification extends ShownNotification {
  shownBy: 'system' | 'app' | 'chat';
}

export const localNotifications = defineModule('LocalNotifications', {
  kept: {
    channels: [] as NotificationChannel[],
    /** All notifications on the phone, oldest first. */
    shown: [] as PhoneNotification[],
    /** The notification that was tapped to start the app. */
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

/** Gives the phone a new token. Messages to the old one no longer arrive. */
export function renewPushToken(): void {
  const [number = '1'] = /\d+$/.exec(firebaseMessaging.state.token) ?? [];
  const token = `push-token-${Number(number) + 1}`;
  firebaseMessaging.change({ token });
  firebaseMessaging.raise(TOKEN_EVENT, token);
}

/** A tap on a notification of the support chat. The app itself doesn't learn of it. */
export const chatNotificationPressed = createSignal<void>();

/**
 * The user taps a notification while the app is running. The notification disappears, and the app
 * comes to the front.
 */
export function openNotification(notification: PhoneNotification): void {
  removeNotification(notification);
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

/**
 * The user taps a notification while the app isn't running. The next start gets this notification.
 */
export function startFromNotification(notification: PhoneNotification): void {
  removeNotification(notification);
  const { shownBy, ...shown } = notification;
  if (shownBy === 'system') {
    firebaseMessaging.change({ tapped: messageOf(shown) });
  } else if (shownBy === 'app') {
    localNotifications.change({ pressed: shown });
  }
}

function removeNotification(notification: PhoneNotification): void {
  const { shown } = localNotifications.state;
  localNotifications.change({ shown: shown.filter((one) => one !== notification) });
}

const messageOf = ({ title, body, channelId, data }: ShownNotification): PushMessage => ({
  notification: { title, body, android: { channelId } },
  data,
});
