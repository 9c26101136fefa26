/** Notifications that the app itself shows. */
export interface LocalNotifications {
  /** Takes away all that are shown. */
  cancelAll: () => Promise<void>;
}
