import { useEffect } from 'react';
import {
  type AppShortcut,
  NOTIFICATION_OPENED_EVENT,
  NOTIFICATION_PRESSED_EVENT,
  type NotificationPress,
  type PushMessage,
  QUICK_ACTION_EVENT,
} from '@/native/contracts/appEntries';
import { onNativeEvent } from '@/native/nativeModule';
import { nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { useNetworkState } from '@/platform/connectivity/NetworkManagerProvider';
import { useRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { isDevMode } from '@/platform/settings/buildSettings';
import { dispatch } from '@/platform/storeRef';
import { QuickActionTypes } from '@/platform/system/AppShortcuts';
import { useAppState } from '@/platform/system/useAppState';
import { useInvalidPermission, validatePermissions } from '@/session/AuthSlice';
import { hasPhonePermissions, resolveEntry } from './resolveEntry';

/** Takes up each later entry into the running app, and what the user has changed outside of it. */
export function useEntryEffect(): void {
  const { isAppFocused } = useAppState();
  useEffect(listenForEntries, []);
  useLatePermissions(isAppFocused);
  useSpeedTest(isAppFocused);
}

function listenForEntries(): () => void {
  const enter = (url: string | undefined) => void dispatch(resolveEntry(url ?? null));
  const stops = [
    onNativeEvent<AppShortcut>('ReactAppShortcuts', QUICK_ACTION_EVENT, ({ type, userInfo }) => {
      if (type === QuickActionTypes.QR_SCAN) {
        enter(userInfo?.url);
      }
    }),
    onNativeEvent<PushMessage>('FirebaseMessaging', NOTIFICATION_OPENED_EVENT, (message) => {
      if (!isDevMode) {
        nativeAnalyticsManager.trackPn(message, 'background');
      }
      enter(message.data?.url);
    }),
    onNativeEvent<NotificationPress>(
      'LocalNotifications',
      NOTIFICATION_PRESSED_EVENT,
      ({ notification }) => {
        if (notification) {
          enter(notification.data?.url);
        }
      },
    ),
  ];
  return () => stops.forEach((stop) => stop());
}

/** The user may come back from the settings, where the missing permissions are given. */
function useLatePermissions(isAppFocused: boolean): void {
  const areMissing = useInvalidPermission();
  useEffect(() => {
    if (!areMissing || !isAppFocused) {
      return undefined;
    }
    let isWanted = true;
    void hasPhonePermissions().then((areGranted) => {
      if (areGranted && isWanted) {
        dispatch(validatePermissions());
      }
    });
    return () => {
      isWanted = false;
    };
  }, [areMissing, isAppFocused]);
}

function useSpeedTest(isAppFocused: boolean): void {
  const { checkIsNetworkSlow } = useNetworkState();
  const isWanted = useRemoteConfig()?.weakConnectionCheckEnabled?.asBoolean() ?? false;
  useEffect(() => {
    if (isAppFocused && isWanted) {
      checkIsNetworkSlow();
    }
  }, [isAppFocused, isWanted, checkIsNetworkSlow]);
}
