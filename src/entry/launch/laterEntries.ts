import { createAsyncThunk } from '@reduxjs/toolkit';
import { useEffect } from 'react';
import {
  APP_LINK_EVENT,
  QUICK_ACTION_EVENT,
  QuickActionTypes,
  type AppLinkEvent,
  type AppShortcut,
} from '@/native/contracts/appEntries';
import { ACTIVITY_EVENT, AUTH_COMPLETED_EVENT } from '@/native/contracts/appState';
import type { Attributes } from '@/native/contracts/outsideServices';
import {
  NOTIFICATION_OPENED_EVENT,
  NOTIFICATION_PRESSED_EVENT,
  type PushMessage,
  type NotificationPress,
} from '@/native/contracts/push';
import { onNativeEvent } from '@/native/nativeModule';
import { nativeAnalyticsManager } from '@/platform/analytics/analyticsServices';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { useNetworkState } from '@/platform/connectivity/NetworkManagerProvider';
import { useRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { isDevMode } from '@/platform/settings/buildSettings';
import { currentState, dispatch } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { useAppState } from '@/platform/system/useAppState';
import {
  useInvalidPermission,
  setAuthenticationState,
  validatePermissions,
} from '@/session/AuthSlice';
import { hasPhonePermissions, resolveEntry } from './resolveEntry';

/**
 * Handles notifications and shortcuts that open the running app. When the user comes back to the
 * app, this also checks missing permissions and the speed of the network again.
 */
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

/**
 * The user may have granted the missing permissions in the system's settings before coming back.
 */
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

/** Listens to links and other events of the phone until the returned function is called. */
export function listenToPhone(): () => void {
  const stops = [
    onNativeEvent<AppLinkEvent>('AppLinks', APP_LINK_EVENT, handleOpenURL),
    onNativeEvent('ActivityStateModule', AUTH_COMPLETED_EVENT, () =>
      dispatch(setAuthenticationState('AUTHENTICATED')),
    ),
  ];
  if (isAndroid) {
    stops.push(onNativeEvent<Attributes>('ActivityStateModule', ACTIVITY_EVENT, reportActivity));
  }
  return () => stops.forEach((stop) => stop());
}

/**
 * Handles a link that opens the running app. Links are ignored until the first entry has been
 * handled, because the launch reads its address by itself.
 */
function handleOpenURL(event: AppLinkEvent): void {
  const { url } = event;
  if (!url || !currentState()?.Device.isAppOpened) {
    return;
  }
  reportEvent(
    'DEEPLINK_EVENT',
    EVENT_TYPE.BACKGROUND_APP_OPENED_VIA_DEEPLINK,
    ['Vurorov', 'Relic'],
    { url, deeplinkData: JSON.stringify(event) },
  );
  void dispatch(launchOnResume(url));
}

/** Handles an address that has arrived while the app is running. */
export const launchOnResume = createAsyncThunk('LaunchOnResume', (url: string) => {
  void dispatch(resolveEntry(url));
});

function reportActivity(activity: Attributes): void {
  reportEvent('ACTIVITY_STATE', EVENT_TYPE.LAUNCH_DEBUG, ['Relic'], { ...activity });
}
