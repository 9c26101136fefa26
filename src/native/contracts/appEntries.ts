/** Addresses that other apps and the system open the app with. */
export interface AppLinks {
  /** The one that started the app; null when it was started by its icon. */
  getInitialURL: () => Promise<string | null>;
}

/** Raised for each address that arrives while the app runs. */
export const APP_LINK_EVENT = 'url';
export interface AppLinkEvent {
  url?: string | null;
}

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

/** Notifications that the app itself shows. */
export interface LocalNotifications {
  /** Takes away all that are shown. */
  cancelAll: () => Promise<void>;
}

/** The user has pressed one while the app was in front. */
export const NOTIFICATION_PRESSED_EVENT = 'press';
export interface NotificationPress {
  notification?: { data?: { url?: string } };
}

export interface ReactAppShortcuts {
  popInitialAction: () => Promise<AppShortcut | null>;
  setShortcutItems: (items: AppShortcut[]) => Promise<void>;
  clearShortcutItems: () => Promise<void>;
  isSupported: (callback: (error: unknown, isSupported: boolean) => void) => void;
}

/** A shortcut was pressed while the app ran. */
export const QUICK_ACTION_EVENT = 'quickActionShortcut';

/** Kinds of shortcut that the app acts on. */
export const QuickActionTypes = { QR_SCAN: 'QR_SCAN' } as const;

export interface AppShortcut {
  type?: string;
  title?: string;
  userInfo?: { url?: string };
}

/** Hands the outcome of a payment back to the app that asked for it. */
export interface UPIPayHandlerModule {
  /** iOS */
  passUPITxnDataMap: (result: Record<string, string | undefined>) => Promise<void>;
  /**
   * Android: once the delay in milliseconds has passed, ends what the other app has opened, with this
   * result. There is one such end; a later one takes its place.
   */
  closeActivityWithDataAfterTimeout: (
    result: Record<string, string | undefined>,
    delay: number,
  ) => Promise<void>;
}
