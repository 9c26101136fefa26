import { nativeModule } from '@/native/nativeModule';
import { nativeAnalyticsManager } from '@/platform/analytics/nativeAnalyticsManager';
import { isDevMode } from '@/platform/settings/buildSettings';
import { AppShortcuts } from '@/platform/system/AppShortcuts';

export interface StartingUrl {
  /** None when the app was started by its icon. */
  entryUrl?: string;
  notificationUrl?: string;
}

/** The address behind the notification or the shortcut that started the app. */
export async function findStartingUrl(): Promise<StartingUrl> {
  try {
    const notification = await nativeModule('FirebaseMessaging').getInitialNotification();
    const shortcut = await AppShortcuts.popInitialAction();
    if (notification && !isDevMode) {
      nativeAnalyticsManager.trackPn(notification, 'terminated');
    }
    const { url, targetUrl } = notification?.data ?? {};
    const notificationUrl = url || targetUrl;
    return { notificationUrl, entryUrl: notificationUrl || shortcut?.userInfo?.url };
  } catch (error) {
    console.log('Debug: Error at Auth Slice: ', error);
    return {};
  }
}
