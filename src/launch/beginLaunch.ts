import { createAsyncThunk } from '@reduxjs/toolkit';
import { APP_LINK_EVENT, type AppLinkEvent } from '@/native/contracts/appEntries';
import {
  ACTIVITY_EVENT,
  AUTH_COMPLETED_EVENT,
  BIOMETRIC_REINIT_EVENT,
} from '@/native/contracts/appState';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { PageCacheMap } from '@/pages/cache/pageCache';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { fetchDeviceInfo } from '@/platform/device/DeviceInfoSlice';
import { fetchBiometricReinitIntervalConfig } from '@/platform/remoteConfig/getters';
import { startService } from '@/platform/services/callService';
import { currentState, dispatch } from '@/platform/storeRef';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { forceAuthenticationState, setAuthenticationState } from '@/session/AuthSlice';
import { fetchSession } from '@/session/session';
import { INITIAL } from './entry';
import { reportLaunch } from './launchReports';
import { resolveEntry, resolveLinkingEntry } from './resolveEntry';

/** Heard as long as the process lives, which may draw the app anew. */
let stopReinitEvents: (() => void) | undefined;

/** Who uses the app, and what was it opened for? Ends once the first is known, or can't be. */
export async function beginLaunch(): Promise<void> {
  const interval = Number(fetchBiometricReinitIntervalConfig());
  unawaited(() => nativeModule('ActivityStateModule').enableBiometricReinit(interval));
  stopReinitEvents ??= onNativeEvent('ActivityStateModule', BIOMETRIC_REINIT_EVENT, () => {
    dispatch(forceAuthenticationState());
    reportLaunch('BIOMETRIC_REINIT', { msg: 'Reinit Biometric' }, ['Relic']);
  });
  const launchUrl = readLaunchUrl().catch(() => undefined);
  await dispatch(fetchSession());
  void launchUrl.then((url) => dispatch(launchOnCreate(url ?? '')));
}

async function readLaunchUrl(): Promise<string | null | undefined> {
  return isIOS
    ? (await nativeModule('ActivityStateModule').getLaunchProperties()).initialUrl
    : nativeModule('AppLinks').getInitialURL();
}

/** What the phone tells the app while its screen lives. */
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

/** Until the first entry has been taken up, the launch itself brings its address. */
function handleOpenURL(event: AppLinkEvent): void {
  const { url } = event;
  if (!url || !currentState()?.Device.isAppOpened) {
    return;
  }
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DEEPLINK_EVENT,
      eventName: EVENT_TYPE.BACKGROUND_APP_OPENED_VIA_DEEPLINK,
      params: { url, deeplinkData: JSON.stringify(event) },
    },
    ['Vurorov', 'Relic'],
  );
  void dispatch(launchOnResume(url));
}

function reportActivity(activity: Attributes): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTIVITY_STATE,
      eventName: EVENT_TYPE.LAUNCH_DEBUG,
      params: { ...activity },
    },
    ['Relic'],
  );
}

/** All that a start begins. The steps run side by side, and nothing waits for them. */
const launchOnCreate = createAsyncThunk('LaunchOnCreate', (launchUrl: string) => {
  const url = launchUrl || INITIAL;
  void dispatch(resolveLinkingEntry(url));
  void dispatch(fetchDeviceInfo());
  void dispatch(resolveEntry(url));
  void PageCacheMap.syncDBWithCache();
  void dispatch(runPostLaunchTasks());
});

const runPostLaunchTasks = createAsyncThunk('PostOnCreateExecutor', () => {
  startService('handleUPILiteTasks');
  startService('handleContactSyncOnAppStart');
});

/** An address that arrives while the app runs. */
const launchOnResume = createAsyncThunk('LaunchOnResume', (url: string) => {
  void dispatch(resolveEntry(url));
});
