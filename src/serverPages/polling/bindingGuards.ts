import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect } from 'react';
import { ACTIVITY_STOP_EVENT } from '@/native/contracts/appState';
import type { ReceivedOtp } from '@/native/contracts/device';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PollingContext } from '@/network/wire/polling';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { newId, now } from '@/platform/chance';
import { useAirplaneModeStatus } from '@/platform/device/DeviceInfoManager';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { useSIMStateDetector } from '@/platform/device/simCards';
import { textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import type { ErrorScreenType } from '@/serverPages/actions/errorScreens/errorCatalogue';
import type { HandleAction } from '@/serverPages/actions/useActionHandler';
import type { DeviceBindingErrorType } from './pollingEffects';

/** How far a wait has come. What follows the awaited state may still run after it is reached. */
export type PollingPhase = 'WAITING' | 'REACHED' | 'OVER';

/** A wait for a device binding, as far as its guards may touch it. */
export interface GuardedPolling {
  /** At this very moment, which the screen may not have drawn yet. */
  getPhase: () => PollingPhase;
  /** Ends the wait; nothing else follows from it. */
  cancel: () => void;
  run: HandleAction;
}

interface PhoneState {
  isOnline: boolean;
  isAirplaneModeOn: boolean;
  /** Any SIM card. */
  hasSim: boolean;
  isAppLeft: boolean;
}

/** What goes wrong with a binding on the phone itself. */
interface Guard {
  fires: (phone: PhoneState) => boolean;
  errorScreen: ErrorScreenType;
  event: BindingErrorEvent;
  /** For the server, where it can be reached. */
  deviceBindingErrorType?: DeviceBindingErrorType;
  /** Also while that runs which follows the binding. */
  outlastsBinding?: boolean;
}

/** The first one that fires counts. */
const guards: readonly Guard[] = [
  {
    fires: ({ isOnline }) => !isOnline,
    errorScreen: 'NO_INTERNET',
    event: 'BINDING_NO_INTERNET',
    outlastsBinding: true,
  },
  {
    fires: ({ isAirplaneModeOn }) => isAirplaneModeOn,
    errorScreen: 'AIRPLANE_MODE_ON',
    event: 'BINDING_AIRPLANE_MODE_ON',
    outlastsBinding: true,
  },
  {
    fires: ({ hasSim }) => !hasSim,
    errorScreen: 'NO_SIM',
    event: 'BINDING_SIM_STATE_CHANGED',
    deviceBindingErrorType: 'CLIENT_SIM_STATE_TOGGLED',
  },
  {
    fires: ({ isAppLeft }) => isAppLeft,
    errorScreen: 'SWITCHED_APP',
    event: 'BINDING_APP_BACKGROUNDED',
    deviceBindingErrorType: 'CLIENT_APP_BACKGROUNDED',
  },
];

export function firingGuard(phone: PhoneState, phase: PollingPhase): Guard | undefined {
  return phase === 'OVER'
    ? undefined
    : guards.find(
        ({ fires, outlastsBinding }) => fires(phone) && (phase === 'WAITING' || outlastsBinding),
      );
}

interface Props {
  wait: GuardedPolling;
  /** As the screen was drawn. */
  phase: PollingPhase;
  /** Tells the server why the binding has ended. */
  fallBackAction: Action;
}

/** Stands on the screen that waits for a binding, and draws nothing. */
export function BindingGuards(props: Props) {
  useFocusEffect(useDeviceBindingNativeErrorsDetectorCallback(props));
  return null;
}

/**
 * Gives what the screen runs each time it comes to the front, and again when the phone changes: it
 * ends a binding that the phone can't go on with.
 */
function useDeviceBindingNativeErrorsDetectorCallback({ wait, phase, fallBackAction }: Props) {
  const isOnline = useInternetConnectionStatus();
  const isAirplaneModeOn = useAirplaneModeStatus();
  const hasSim = useSIMStateDetector();

  return useCallback(() => {
    const check = (isAppLeft: boolean) => {
      const phone = { isOnline, isAirplaneModeOn, hasSim, isAppLeft };
      const guard = firingGuard(phone, wait.getPhase());
      if (guard) {
        endBinding(wait, fallBackAction, guard);
      }
    };
    const stopWatching = phase === 'WAITING' ? whenAppIsLeft(() => check(true)) : undefined;
    check(false);
    return stopWatching;
  }, [wait, phase, fallBackAction, isOnline, isAirplaneModeOn, hasSim]);
}

function endBinding(
  { cancel, run }: GuardedPolling,
  fallBackAction: Action,
  { deviceBindingErrorType, event, errorScreen }: Guard,
): void {
  cancel();
  if (deviceBindingErrorType) {
    void run(fallBackAction, { params: { deviceBindingErrorType } });
  }
  LogBindingErrorClientEvent(event);
  openBindingError(run, errorScreen, `/errorScreen/${errorScreen}`);
}

/** Leaves nothing open but the error screen. */
export function openBindingError(run: HandleAction, errorScreenType: ErrorScreenType, url: string) {
  void run(
    { url, type: 'NAVIGATION', loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {} },
    { route: Routes.ErrorScreen, errorScreenType, mode: 'clear' },
  );
}

/** The phone counts who wants to hear of this: one stop belongs to each start. */
function whenAppIsLeft(listener: () => void): () => void {
  const activityState = nativeModule('ActivityStateModule');
  const stopListening = onNativeEvent('ActivityStateModule', ACTIVITY_STOP_EVENT, listener);
  unawaited(activityState.startToEmitStopEvent);
  return () => {
    unawaited(activityState.stopToEmitEmitStopEvent);
    stopListening();
  };
}

/** Keeps the phone's screen on while the view is in front. */
export function useKeepAwake(isWanted: boolean): void {
  const isFocused = useIsFocused();
  const isOn = isWanted && isFocused;
  useEffect(() => {
    if (!isOn) {
      return undefined;
    }
    unawaited(nativeModule('KeepAwake').activate);
    return () => unawaited(nativeModule('KeepAwake').deactivate);
  }, [isOn]);
}

/** What status calls tell the server of the message that confirms the binding. */
export type CapturedOtp = Pick<ReceivedOtp, 'otp' | 'senderId'>;

/** Android: hears of the messages that the server describes, until `stopListeningForOtp`. */
export function listenForOtp(context: PollingContext, take: (sms: CapturedOtp) => void): void {
  const { pollingType, clientOtpListenEnabled, deviceBindingOtpAuthContext: patterns } = context;
  if (pollingType !== 'DEVICE_BINDING' || clientOtpListenEnabled !== true || isIOS) {
    return;
  }
  reportBinding('ATTACH_SMS_LISTENER', { timestamp: now() });
  unawaited(() =>
    nativeModule('DeviceModule').startListeningForSMSReceived(
      {
        otpRegex: textOf(patterns?.otpRegex),
        senderIdRegex: textOf(patterns?.senderIdRegex),
        smsRegex: textOf(patterns?.smsRegex),
      },
      (sms) => take(deviceBindingOTPListenerCallback(sms)),
    ),
  );
}

/** No event holds the code itself. */
function deviceBindingOTPListenerCallback({ otp, ...sms }: ReceivedOtp): CapturedOtp {
  const { senderId, senderIdRegex, smsRegex } = sms;
  const seen = { timestamp: now(), senderId, senderIdRegex, smsRegex };
  reportBinding('DEVICE_BINDING_OTP_RECEIVED', seen);
  return { otp, senderId };
}

export function stopListeningForOtp(): void {
  unawaited(nativeModule('DeviceModule').stopListeningForSMSReceived);
}

type BindingErrorEvent =
  | 'BINDING_NO_INTERNET'
  | 'BINDING_AIRPLANE_MODE_ON'
  | 'BINDING_SIM_STATE_CHANGED'
  | 'BINDING_APP_BACKGROUNDED'
  | 'BINDING_THRESHOLD_REACHED';

export function LogBindingErrorClientEvent(event: BindingErrorEvent): void {
  const wn = 'DEV_WIDGET';
  reportBinding(event, { en: event, wn, iid: `${wn}-${newId()}` });
}

function reportBinding(event: keyof typeof EVENT_TYPE, params: Attributes): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.DEVICE_BINDING_EVENT,
      eventName: EVENT_TYPE[event],
      params,
    },
    ['Vurorov', 'Relic'],
  );
}
