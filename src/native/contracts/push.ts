export interface PushMessage {
  notification?: { title?: string; body?: string; android?: { channelId?: string } };
  /** What the sender wants the app to know, all of it text. */
  data?: PushData;
}

export interface PushData {
  url?: string;
  targetUrl?: string;
  [field: string]: string | undefined;
}

/** Messages that the app's server, and the services in it, push to the phone. */
export interface FirebaseMessaging {
  isRegistered: () => Promise<boolean>;
  /** Has the phone take messages for this app; the present library has done so by the start. */
  register: () => Promise<void>;
  /** Where messages to this phone go. */
  getToken: () => Promise<string>;
  /** The one whose notification started the app. */
  getInitialNotification: () => Promise<PushMessage | null>;
  /**
   * Takes each message that arrives while the app is in the background or not running at all. The
   * phone may end the process as soon as the promise settles.
   */
  handleInBackground: (handler: (message?: PushMessage) => Promise<void>) => Promise<void>;
}

/** The phone has another token, which it tells as a text. */
export const TOKEN_EVENT = 'tokenRefresh';
/** A message has arrived while the app was in front. */
export const MESSAGE_EVENT = 'message';
/** The user has opened the app, which ran in the background, by the notification of a message. */
export const NOTIFICATION_OPENED_EVENT = 'notificationOpenedApp';

/** Notifications that the app itself shows. */
export interface LocalNotifications {
  /** Android: how its notifications sound and look; does nothing for one that exists. */
  createChannel: (channel: NotificationChannel) => Promise<void>;
  show: (notification: ShownNotification) => Promise<void>;
  /** The one whose press started the app. */
  getInitialNotification: () => Promise<ShownNotification | null>;
  /** Takes away all that are shown, those of the system too. */
  cancelAll: () => Promise<void>;
}

/** Of notifications that name no channel; the manifest names it too. */
export const DEFAULT_CHANNEL = 'DEFAULT';

/** Android's settings for a group of notifications: loud, with "notif" and no badge. */
export interface NotificationChannel {
  id: string;
  name: string;
}

export interface ShownNotification {
  title?: string;
  body?: string;
  /** Android only. */
  channelId?: string;
  data?: PushData;
}

/** The user has pressed one while the app ran, in front or in the background. */
export const NOTIFICATION_PRESSED_EVENT = 'press';
export interface NotificationPress {
  notification?: ShownNotification;
}
