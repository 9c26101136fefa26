/** Addresses that other apps and the system open the app with. */
export interface AppLinks {
  /**
   * The one that started the app; null when it was started by its icon.
   *
   * Android also starts the app with the link that had first opened it, if its process has ended and
   * the user comes back by the list of recent apps. That link must not count, or an old request for a
   * payment opens again. Such a start has one of two signs: `onCreate` of the activity gets a saved
   * state, or the intent has `FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY`. Whatever link `onNewIntent` brings
   * after that is new and counts. The link itself shows nothing: the user may open the same one twice.
   *
   * `phone/appLinks` lacks this guard, since no library tells of either sign. Whoever writes it in
   * native code takes `AppLinks` out of `phone/phoneModules`, which would go before it.
   */
  getInitialURL: () => Promise<string | null>;
}

/** Raised for each address that arrives while the app runs. */
export const APP_LINK_EVENT = 'url';
export interface AppLinkEvent {
  url?: string | null;
}

/** The shortcuts that a long press on the app's icon offers. */
export interface ReactAppShortcuts {
  /**
   * The shortcut that started the app, told once; null when something else did. An iPhone hands it to
   * the scene as that connects, long before the app can ask: it has to be kept until then.
   */
  popInitialAction: () => Promise<AppShortcut | null>;
  /** Replaces those that the app has set before. */
  setShortcutItems: (items: AppShortcut[]) => Promise<void>;
  clearShortcutItems: () => Promise<void>;
  isSupported: (callback: (error: unknown, isSupported: boolean) => void) => void;
}

/** A shortcut was pressed while the app ran; the payload is the `AppShortcut`. */
export const QUICK_ACTION_EVENT = 'quickActionShortcut';

/** Kinds of shortcut that the app acts on. */
export const QuickActionTypes = { QR_SCAN: 'QR_SCAN' } as const;

export interface AppShortcut {
  type?: string;
  title?: string;
  userInfo?: { url?: string };
}

/**
 * Hands the outcome of a payment back to the app that asked for it: fields such as `Status`, by the names
 * that UPI gives them. An empty result says nothing of the money. Without this module a payment ends at
 * home, and the user is asked to go back by themselves.
 */
export interface UPIPayHandlerModule {
  /** iOS: returns to the other app with the result. This app shows its home by then. */
  passUPITxnDataMap: (result: Record<string, string | undefined>) => Promise<void>;
  /**
   * Android: once the delay in milliseconds has passed, ends the activity that the other app has opened,
   * with this result. There is one such end: a later call takes its place, for up to a day. The call
   * itself answers at once, also where no app waits for a result; then nothing ends.
   */
  closeActivityWithDataAfterTimeout: (
    result: Record<string, string | undefined>,
    delay: number,
  ) => Promise<void>;
}
