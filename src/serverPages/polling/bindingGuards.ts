import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect } from 'react';
import { ACTIVITY_STOP_EVENT } from '@/native/contracts/appState';
import type { ReceivedOtp } from '@/native/contracts/device';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PollingContext } from '@/network/wire/polling';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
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

/** In phase `REACHED` the server has finished, and the action that follows may still be running. */
export type PollingPhase = 'WAITING' | 'REACHED' | 'ENDED';

/** The parts of a device binding's polling that its guards use. */
export interface GuardedPolling {
  /** The current phase, which may be newer than the one that the screen was last drawn with. */
  getPhase: () => PollingPhase;
  /** Ends the polling without running anything else. */
  cancel: () => void;
  run: HandleAction;
}

interface PhoneState {
  isOnline: boolean;
  isAirplaneModeOn: boolean;
  /** Whether the phone holds any SIM card. */
  hasSim: boolean;
  isAppLeft: boolean;
}

/** A state of the phone that makes a device binding fail. */
interface Guard {
  fires: (phone: PhoneState) => boolean;
  errorScreen: ErrorScreenType;
  event: BindingErrorEvent;
  /** The reason that the server is told. Missing where the phone can't reach the server. */
  deviceBindingErrorType?: DeviceBindingErrorType;
  /** Whether this still matters while the action that follows the binding runs. */
  outlastsBinding?: boolean;
}

/** If several fire, the first one decides which error the user sees. */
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
  return phase === 'ENDED'
    ? undefined
    : guards.find(
        ({ fires, outlastsBinding }) => fires(phone) && (phase === 'WAITING' || outlastsBinding),
      );
}

interface Props {
  polling: GuardedPolling;
  /** The phase with which the screen was drawn. */
  phase: PollingPhase;
  /** The action that tells the server why the binding has ended. */
  fallBackAction: Action;
}

/** Watches the phone while the screen waits for a device binding. It draws nothing. */
export function BindingGuards(props: Props) {
  useFocusEffect(useDeviceBindingNativeErrorsDetectorCallback(props));
  return null;
}

/**
 * Returns a callback that ends the binding if the phone can't continue it. The screen runs it
 * whenever it gets the focus, and again after each change of the phone's state.
 */
function useDeviceBindingNativeErrorsDetectorCallback({ polling, phase, fallBackAction }: Props) {
  const isOnline = useInternetConnectionStatus();
  const isAirplaneModeOn = useAirplaneModeStatus();
  const hasSim = useSIMStateDetector();

  return useCallback(() => {
    const check = (isAppLeft: boolean) => {
      const phone = { isOnline, isAirplaneModeOn, hasSim, isAppLeft };
      const guard = firingGuard(phone, polling.getPhase());
      if (guard) {
        endBinding(polling, fallBackAction, guard);
      }
    };
    const stopWatching = phase === 'WAITING' ? whenAppIsLeft(() => check(true)) : undefined;
    check(false);
    return stopWatching;
  }, [polling, phase, fallBackAction, isOnline, isAirplaneModeOn, hasSim]);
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

/** Closes all pages and opens the error screen. */
export function openBindingError(run: HandleAction, errorScreenType: ErrorScreenType, url: string) {
  void run(
    { url, type: 'NAVIGATION', loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {} },
    { route: Routes.ErrorScreen, errorScreenType, mode: 'clear' },
  );
}

/** The native module counts its listeners, so each start needs exactly one stop. */
function whenAppIsLeft(listener: () => void): () => void {
  const activityState = nativeModule('ActivityStateModule');
  const stopListening = onNativeEvent('ActivityStateModule', ACTIVITY_STOP_EVENT, listener);
  unawaited(activityState.startToEmitStopEvent);
  return () => {
    unawaited(activityState.stopToEmitEmitStopEvent);
    stopListening();
  };
}

/** Keeps the phone's display on while the screen has the focus. */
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

/** The part of the confirming SMS that status calls send to the server. */
export type CapturedOtp = Pick<ReceivedOtp, 'otp' | 'senderId'>;

/**
 * Listens for an SMS that matches the server's patterns, until `stopListeningForOtp` is called.
 * Works on Android only.
 */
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

/** Reports that the SMS has arrived. The event must not contain the code. */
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
  reportEvent('DEVICE_BINDING_EVENT', EVENT_TYPE[event], ['Vurorov', 'Relic'], params);
}
