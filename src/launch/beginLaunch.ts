import {
  ACTIVITY_EVENT,
  AUTH_COMPLETED_EVENT,
  BIOMETRIC_REINIT_EVENT,
} from '@/native/contracts/ActivityStateModule';
import type { Attributes } from '@/native/contracts/analyticsServices';
import { APP_LINK_EVENT, type AppLinkEvent } from '@/native/contracts/AppLinks';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { unawaited } from '@/platform/async/unawaited';
import { fetchBiometricReinitIntervalConfig } from '@/platform/remoteConfig/getters';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { forceAuthenticationState, setAuthenticationState } from '@/session/AuthSlice';
import { fetchSession } from '@/session/fetchSession';
import { launchOnCreate, launchOnResume } from './entry/launchOnCreate';
import { reportLaunch } from './entry/reportLaunch';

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
