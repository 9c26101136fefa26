import { DEFAULT_CHANNEL, type PushMessage } from '@/native/contracts/push';
import { nativeModule } from '@/native/nativeModule';
import { currentUrl, openRoutes, push, reloadCurrentPage } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import { ChatSupportManager } from '@/outside/supportChat/ChatSupportManager';
import { nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { setFCMPushPayload } from '@/platform/analytics/engagement';
import { limitWait, unawaited } from '@/platform/async';
import { isDevMode, WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { getSession } from '@/session/session';
import { whereToShow, type PushPlace } from './whereToShow';

type Check = () => boolean;

/** Handles a message that has arrived while the app is in front. Only its own user may see it. */
export async function takeMessage(message: PushMessage, isSameUser: Check): Promise<void> {
  const { data = {} } = message;
  const chatAnswer = ChatSupportManager.isFreshChatNotification(data);
  unawaited(() => setFCMPushPayload(data));
  if (!isDevMode) {
    nativeAnalyticsManager.trackPn(message, 'foreground');
  }
  const isForChat = await chatAnswer;
  if (!isSameUser()) {
    return;
  }
  if (isForChat) {
    await ChatSupportManager.handlePushNotification(data);
  } else if (data.url) {
    await invokeNotification(data.url, message, isSameUser);
  }
}

/** Shows a message where it doesn't interrupt what the user is doing. */
async function invokeNotification(address: string, message: PushMessage, isSameUser: Check) {
  // A scanner that doesn't answer counts as open, so that no message covers it.
  const isScannerOpen = await limitWait(
    nativeModule('QRScannerModule').isQRScannerVisible(),
    1_000,
  ).catch(() => true);
  if (!isSameUser()) {
    return;
  }
  const url = address.replace(WEB_ORIGIN, '');
  const place = whereToShow({
    url,
    routes: openRoutes(),
    urlInFront: currentUrl(),
    isUPIPinAsked: currentState()?.CLStore.isCLScreenActive ?? false,
    isScannerOpen,
    isCheckPostponed: currentState()?.Auth.authenticationState === 'POSTPONED',
    isLoggedIn: getSession()?.isLoggedIn ?? false,
  });
  await places[place](url, message, isSameUser);
}

type Show = (url: string, message: PushMessage, isSameUser: Check) => unknown;

const places: Record<PushPlace, Show> = {
  SHEET: (url) =>
    push(Routes.InAppNotificationScreen, {
      url,
      screenType: ScreenType.BottomSheet,
      isInAppNotification: true,
    }),
  RELOAD: reloadCurrentPage,
  TRAY: (_, message, isSameUser) => displayNotification(message, isSameUser),
};

/** Shows the message as a notification of the phone. A tap on it opens the app like a link. */
async function displayNotification({ notification, data }: PushMessage, isSameUser: Check) {
  if (!notification) {
    return;
  }
  const { title, body, android } = notification;
  const notifications = nativeModule('LocalNotifications');
  const channelId = android?.channelId || DEFAULT_CHANNEL;
  if (isAndroid) {
    await notifications.createChannel({ id: channelId, name: channelId });
  }
  if (isSameUser()) {
    await notifications.show({ title, body, data, channelId });
  }
}
