import {
  getMessaging,
  getToken,
  isDeviceRegisteredForRemoteMessages,
  onMessage,
  onNotificationOpenedApp,
  onTokenRefresh,
  registerDeviceForRemoteMessages,
  setBackgroundMessageHandler,
  type RemoteMessage,
} from '@react-native-firebase/messaging';
import notifee, {
  AndroidImportance,
  EventType,
  type Event,
  type Notification,
} from 'react-native-notify-kit';
import { unawaited } from '@/platform/async';
import { AsyncStorageKey } from '@/platform/storage/AsyncStorageKey';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import {
  DEFAULT_CHANNEL,
  MESSAGE_EVENT,
  NOTIFICATION_OPENED_EVENT,
  TOKEN_EVENT,
  type FirebaseMessaging,
  type LocalNotifications,
  type NotificationPress,
  type PushMessage,
  type ShownNotification,
} from '../contracts/push';
import { createSignal } from '../signal';

/**
 * Makes sure that each tap on a notification is reported once. Both libraries report the tap that
 * has started the app twice: when the launch asks for it, and by an event before or after that.
 */
function createTapFilter() {
  const reported = new Set<string>();
  let hasLaunched = false;
  const isNew = (id = '') => {
    const isKnown = id !== '' && reported.has(id);
    reported.add(id);
    return !isKnown;
  };
  return {
    /**
     * The launch asks the library which tap has started the app. Events that come before that are
     * ignored, because the launch gets the same tap as its answer.
     */
    isNewEvent: (id: string | undefined) => hasLaunched && isNew(id),
    beginLaunch: () => {
      hasLaunched = true;
    },
    isNew,
  };
}

const messageTaps = createTapFilter();

/** In builds without the service's configuration file, `getMessaging` throws an error. */
export const firebaseMessaging: FirebaseMessaging = {
  isRegistered: async () => isDeviceRegisteredForRemoteMessages(getMessaging()),
  register: async () => registerDeviceForRemoteMessages(getMessaging()),
  async getToken() {
    const messaging = getMessaging();
    // From now on, messages may arrive. If the system shows one before the app has created its
    // channel, it uses this one.
    await localNotifications.createChannel({ id: DEFAULT_CHANNEL, name: DEFAULT_CHANNEL });
    return getToken(messaging);
  },
  async getInitialNotification() {
    messageTaps.beginLaunch();
    const message = await getMessaging().getInitialNotification();
    const isOpened =
      message && messageTaps.isNew(message.messageId) && (await isFirstStart(message));
    return isOpened ? readMessage(message) : null;
  },
  async handleInBackground(handler) {
    setBackgroundMessageHandler(getMessaging(), (message) => handler(readMessage(message)));
  },
};

/**
 * Whether this message starts the app for the first time. If the user returns by the list of recent
 * apps after the process has ended, the library returns the message of the earlier start again.
 */
async function isFirstStart({ messageId = '' }: RemoteMessage): Promise<boolean> {
  const { STARTING_MESSAGE } = AsyncStorageKey;
  const lastId = await keyValueStore.get(STARTING_MESSAGE);
  unawaited(() => keyValueStore.set(STARTING_MESSAGE, messageId));
  return messageId !== lastId;
}

type Listener = (payload: unknown) => void;

const messagingEvents: Record<string, (listener: Listener) => () => void> = {
  [TOKEN_EVENT]: (listener) => onTokenRefresh(getMessaging(), listener),
  [MESSAGE_EVENT]: (listener) =>
    onMessage(getMessaging(), (message) => listener(readMessage(message))),
  [NOTIFICATION_OPENED_EVENT]: (listener) =>
    onNotificationOpenedApp(getMessaging(), (message) => {
      if (messageTaps.isNewEvent(message.messageId)) {
        listener(readMessage(message));
      }
    }),
};

export function listenToMessaging(event: string, listener: Listener): () => void {
  try {
    return messagingEvents[event]?.(listener) ?? (() => undefined);
  } catch {
    // Builds without the configuration file receive no messages.
    return () => undefined;
  }
}

function readMessage(message: RemoteMessage): PushMessage {
  return { ...message, data: textsIn(message.data) };
}

function textsIn(data: Record<string, unknown> = {}): Record<string, string> {
  const isText = (entry: [string, unknown]): entry is [string, string] =>
    typeof entry[1] === 'string';
  return Object.fromEntries(Object.entries(data).filter(isText));
}

const SOUND = 'notif';
const notificationTaps = createTapFilter();

export const localNotifications: LocalNotifications = {
  async createChannel(channel) {
    const importance = AndroidImportance.HIGH;
    await notifee.createChannel({ ...channel, importance, sound: SOUND, badge: false });
  },
  async show({ title, body, data, channelId }) {
    await notifee.displayNotification({
      title,
      body,
      data: textsIn(data),
      android: {
        channelId,
        // Android 7 has no channels, and uses these two values instead.
        importance: AndroidImportance.HIGH,
        sound: SOUND,
        smallIcon: 'ic_notification',
        pressAction: { id: 'default', launchActivity: 'default' },
      },
      ios: {
        sound: 'default',
        foregroundPresentationOptions: {
          alert: true,
          badge: true,
          sound: true,
          banner: true,
          list: true,
        },
      },
    });
  },
  async getInitialNotification() {
    notificationTaps.beginLaunch();
    const press = await notifee.getInitialNotification();
    // If the user returns to the app by the list of recent apps, the library returns the
    // notification of the earlier start again, but without the press action.
    const isTapped = press?.pressAction && notificationTaps.isNew(press.notification.id);
    return isTapped ? readNotification(press.notification) : null;
  },
  // This also removes the notifications that the system has shown for messages.
  cancelAll: () => notifee.cancelAllNotifications(),
};

const whenTapped = createSignal<NotificationPress>();
let isListening = false;

/**
 * The library has one kind of event while the app is in front, and another while it is in the
 * background.
 */
export function listenToPresses(_event: string, listener: Listener): () => void {
  if (!isListening) {
    isListening = true;
    notifee.onForegroundEvent(hearEvent);
    notifee.onBackgroundEvent(async (event) => hearEvent(event));
  }
  return whenTapped.listen(listener);
}

function hearEvent({ type, detail: { notification } }: Event): void {
  if (type === EventType.PRESS && notification && notificationTaps.isNewEvent(notification.id)) {
    whenTapped.send({ notification: readNotification(notification) });
  }
}

function readNotification({ title, body, data, android }: Notification): ShownNotification {
  return { title, body, data: textsIn(data), channelId: android?.channelId };
}
