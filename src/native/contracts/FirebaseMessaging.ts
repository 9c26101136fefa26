export interface PushMessage {
  notification?: { title?: string; body?: string; android?: { channelId?: string } };
  /** What the sender wants the app to know, all of it text. */
  data?: { url?: string; targetUrl?: string; [field: string]: string | undefined };
}

/** Messages that the app's server pushes to the phone. */
export interface FirebaseMessaging {
  /** The one whose notification started the app. */
  getInitialNotification: () => Promise<PushMessage | null>;
}

/** The user has opened the app, which ran in the background, by the notification of a message. */
export const NOTIFICATION_OPENED_EVENT = 'notificationOpenedApp';
/** A message has arrived while the app was in the background, or not running at all. */
export const BACKGROUND_MESSAGE_EVENT = 'backgroundMessage';
