import { useEffect } from 'react';
import { MESSAGE_EVENT, TOKEN_EVENT, type PushMessage } from '@/native/contracts/push';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { currentUrl, openRoutes, push, reloadCurrentPage } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import { nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { setFCMPushPayload } from '@/platform/analytics/engagement';
import { limitWait, unawaited } from '@/platform/async';
import { isDevMode, WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { currentState } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { useChangeOfUser } from '@/session/AuthSlice';
import { getSession, userOf, watchForReset } from '@/session/session';
import { ChatSupportManager } from '@/supportChat/ChatSupportManager';
import { registerForPushes } from './pushToken';
import { whereToShow, type PushPlace } from './whereToShow';

/** Keeps this phone registered for its user's messages, and takes those that come in front. */
export function useNotification(): void {
  const change = useChangeOfUser();
  useEffect(() => void registerForPushes(), [change]);
  useEffect(() => {
    const stops = [
      onNativeEvent<string>('FirebaseMessaging', TOKEN_EVENT, (token) =>
        unawaited(() => registerForPushes(token)),
      ),
      onNativeEvent<PushMessage>('FirebaseMessaging', MESSAGE_EVENT, (message) =>
        unawaited(() => takeMessage(message)),
      ),
    ];
    return () => stops.forEach((stop) => stop());
  }, []);
}

async function takeMessage(message: PushMessage): Promise<void> {
  const { data = {} } = message;
  const isSameUser = watchUser();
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
    await invokeNotification(data.url, message);
  }
}

/** Shows a message where it disturbs nothing that the user does. */
async function invokeNotification(address: string, message: PushMessage): Promise<void> {
  const isSameUser = watchUser();
  // A scanner that doesn't answer may be open.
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
    isLoggedIn: getSession()?.isLoggedIn ?? false,
  });
  await places[place](url, message);
}

const places: Record<PushPlace, (url: string, message: PushMessage) => unknown> = {
  SHEET: (url) =>
    push(Routes.InAppNotificationScreen, {
      url,
      screenType: ScreenType.BottomSheet,
      isInAppNotification: true,
    }),
  RELOAD: reloadCurrentPage,
  TRAY: (_, message) => displayNotification(message),
};

/** Shows the message among the phone's notifications; a tap there is an entry into the app. */
async function displayNotification({ notification, data }: PushMessage): Promise<void> {
  if (!notification) {
    return;
  }
  const isSameUser = watchUser();
  const { title, body, android } = notification;
  const notifications = nativeModule('LocalNotifications');
  const channelId = android?.channelId || 'DEFAULT';
  if (isAndroid) {
    await notifications.createChannel({ id: channelId, name: channelId });
  }
  if (isSameUser()) {
    await notifications.show({ title, body, data, channelId });
  }
}

/**
 * Tells whether the same user still uses the app: nobody else may see the message. Who leaves is
 * forgotten before the session changes, and notifications are taken away only once.
 */
function watchUser(): () => boolean {
  const hasUserLeft = watchForReset();
  const user = userOf(getSession());
  return () => !hasUserLeft() && userOf(getSession()) === user;
}
