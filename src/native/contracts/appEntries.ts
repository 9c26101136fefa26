/** The links by which other apps and the system open the app. */
export interface AppLinks {
  /**
   * Returns the link that started the app, or null if it was started by its icon.
   *
   * If Android has ended the app's process and the user returns by the list of recent apps, Android
   * starts the app with its first link again. Native code has to ignore that link, because it may
   * contain an old request for a payment. Such a start is recognised by a saved state in the
   * activity's `onCreate`, or by the flag `FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY` of the intent.
   * Links that `onNewIntent` gets afterwards are new. Comparing links doesn't help, because the
   * user may open the same link twice.
   *
   * `phone/appLinks` can't ignore such links, because no library reports these signs. Native code
   * that does is only called once `AppLinks` has been removed from `phone/phoneModules`.
   */
  getInitialURL: () => Promise<string | null>;
}

/** Raised for each link that arrives while the app is running. */
export const APP_LINK_EVENT = 'url';
export interface AppLinkEvent {
  url?: string | null;
}

/** The shortcuts that appear after a long press on the app's icon. */
export interface ReactAppShortcuts {
  /**
   * Returns the shortcut that started the app, or null if there is none. Later calls return null.
   * On iOS, the scene gets the shortcut when it connects, so native code has to keep it until the
   * app calls this.
   */
  popInitialAction: () => Promise<AppShortcut | null>;
  /** Replaces the shortcuts that the app has set before. */
  setShortcutItems: (items: AppShortcut[]) => Promise<void>;
  clearShortcutItems: () => Promise<void>;
  isSupported: (callback: (error: unknown, isSupported: boolean) => void) => void;
}

/** Raised when a shortcut is pressed while the app is running. The payload is the `AppShortcut`. */
export const QUICK_ACTION_EVENT = 'quickActionShortcut';

/** The types of shortcuts that the app handles. */
export const QuickActionTypes = { QR_SCAN: 'QR_SCAN' } as const;

export interface AppShortcut {
  type?: string;
  title?: string;
  userInfo?: { url?: string };
}

/**
 * Returns the result of a payment to the app that asked for it. The result has fields such as
 * `Status`, with the names that UPI defines. An empty result leaves open what happened to the
 * money. In builds without this module, the payment ends on the home page, which asks the user to
 * go back to the other app.
 */
export interface UPIPayHandlerModule {
  /** iOS: returns to the other app with the result. This app already shows its home page then. */
  passUPITxnDataMap: (result: Record<string, string | undefined>) => Promise<void>;
  /**
   * Android: finishes the activity that the other app has opened, with this result and after this
   * delay in milliseconds, which can be up to a day. A later call replaces the planned result. The
   * call resolves at once. If no app is waiting for a result, it does nothing.
   */
  closeActivityWithDataAfterTimeout: (
    result: Record<string, string | undefined>,
    delay: number,
  ) => Promise<void>;
}
