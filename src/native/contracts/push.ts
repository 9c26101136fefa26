export interface PushMessage {
  notification?: { title?: string; body?: string; android?: { channelId?: string } };
  /** Data for the app. All values are texts. */
  data?: PushData;
}

export interface PushData {
  url?: string;
  targetUrl?: string;
  [field: string]: string | undefined;
}

/** Push messages from the app's server and from outside services. */
export interface FirebaseMessaging {
  isRegistered: () => Promise<boolean>;
  /** Registers the phone for push messages. The library in use already does this at the start. */
  register: () => Promise<void>;
  /** Returns the token to which messages for this phone are sent. */
  getToken: () => Promise<string>;
  /** Returns the message whose notification has started the app, or null. */
  getInitialNotification: () => Promise<PushMessage | null>;
  /**
   * Sets the handler for messages that arrive while the app is in the background or not running.
   * The phone may end the process as soon as the handler's promise has settled.
   */
  handleInBackground: (handler: (message?: PushMessage) => Promise<void>) => Promise<void>;
}

/** Raised with the new token, a text, when the phone's token has changed. */
export const TOKEN_EVENT = 'tokenRefresh';
/** Raised when a message arrives while the app is in front. */
export const MESSAGE_EVENT = 'message';
/**
 * Raised when a tap on the notification of a message brings the app to the front from the
 * background.
 */
export const NOTIFICATION_OPENED_EVENT = 'notificationOpenedApp';

/** Notifications that the app itself shows. */
export interface LocalNotifications {
  /**
   * Android: creates a channel, which decides how its notifications sound and look. Does nothing if
   * the channel exists.
   */
  createChannel: (channel: NotificationChannel) => Promise<void>;
  show: (notification: ShownNotification) => Promise<void>;
  /** Returns the notification that has started the app by a tap, or null. */
  getInitialNotification: () => Promise<ShownNotification | null>;
  /**
   * Removes all of the app's notifications, including those that the system has shown for messages.
   */
  cancelAll: () => Promise<void>;
}

/** The channel of notifications that name none. The manifest also contains this name. */
export const DEFAULT_CHANNEL = 'DEFAULT';

/** A group of notifications on Android. It has high importance, the sound "notif" and no badge. */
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

/**
 * Raised when the user taps such a notification while the app is running, in front or in the
 * background.
 */
export const NOTIFICATION_PRESSED_EVENT = 'press';
export interface NotificationPress {
  notification?: ShownNotification;
}
