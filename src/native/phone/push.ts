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
 * Both libraries tell twice of the press that has started the app: when the launch asks for it, and
 * by an event before or after that. Here each press counts once.
 */
function createPresses() {
  const told = new Set<string>();
  let hasLaunched = false;
  const isNew = (id = '') => {
    const isKnown = id !== '' && told.has(id);
    told.add(id);
    return !isKnown;
  };
  return {
    /** Until the launch has asked, the library keeps the press for it. */
    isNewEvent: (id: string | undefined) => hasLaunched && isNew(id),
    beginLaunch: () => {
      hasLaunched = true;
    },
    isNew,
  };
}

const openings = createPresses();

/** Without the service's configuration file in the build, `getMessaging` throws. */
export const firebaseMessaging: FirebaseMessaging = {
  isRegistered: async () => isDeviceRegisteredForRemoteMessages(getMessaging()),
  register: async () => registerDeviceForRemoteMessages(getMessaging()),
  async getToken() {
    const messaging = getMessaging();
    // Messages come from now on. Those that the system shows before the app has made their channel
    // go to this one.
    await localNotifications.createChannel({ id: DEFAULT_CHANNEL, name: DEFAULT_CHANNEL });
    return getToken(messaging);
  },
  async getInitialNotification() {
    openings.beginLaunch();
    const message = await getMessaging().getInitialNotification();
    const isOpened = message && openings.isNew(message.messageId) && (await isFirstStart(message));
    return isOpened ? readMessage(message) : null;
  },
  async handleInBackground(handler) {
    setBackgroundMessageHandler(getMessaging(), (message) => handler(readMessage(message)));
  },
};

/**
 * Android keeps what has once started the app, and the library hands out its message again when the
 * user comes back by the list of recent apps after the process has ended.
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
      if (openings.isNewEvent(message.messageId)) {
        listener(readMessage(message));
      }
    }),
};

export function listenToMessaging(event: string, listener: Listener): () => void {
  try {
    return messagingEvents[event]?.(listener) ?? (() => undefined);
  } catch {
    // A build without the configuration file gets no messages.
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
const presses = createPresses();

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
        // Android 7 has no channels, and takes both from here.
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
    presses.beginLaunch();
    const press = await notifee.getInitialNotification();
    // Android keeps what has once started the app, and hands it out again, without the press, when
    // the user comes back to it by the list of recent apps.
    const isPressed = press?.pressAction && presses.isNew(press.notification.id);
    return isPressed ? readNotification(press.notification) : null;
  },
  // Also those that the system has shown for a message.
  cancelAll: () => notifee.cancelAllNotifications(),
};

const pressed = createSignal<NotificationPress>();
let hearsPresses = false;

/** The library tells by one way of a press on a notification in front, and by another behind. */
export function listenToPresses(_event: string, listener: Listener): () => void {
  if (!hearsPresses) {
    hearsPresses = true;
    notifee.onForegroundEvent(hearEvent);
    notifee.onBackgroundEvent(async (event) => hearEvent(event));
  }
  return pressed.listen(listener);
}

function hearEvent({ type, detail: { notification } }: Event): void {
  if (type === EventType.PRESS && notification && presses.isNewEvent(notification.id)) {
    pressed.send({ notification: readNotification(notification) });
  }
}

function readNotification({ title, body, data, android }: Notification): ShownNotification {
  return { title, body, data: textsIn(data), channelId: android?.channelId };
}
