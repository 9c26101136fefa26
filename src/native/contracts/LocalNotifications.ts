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
