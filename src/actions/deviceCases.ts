import { BackHandler } from 'react-native';
import { Vibrator } from '@/designsystem/feedback/Vibrator';
import { nativeModule } from '@/native/nativeModule';
import type { ActionTypes } from '@/network/wire/actionTypes';
import { unawaited } from '@/platform/async';
import { isAndroid, isIOS } from '@/platform/system/platform';
import type { ActionCase, ActionRun } from './ActionRun';

/** What the app does on the phone itself. */
export const deviceCases = {
  NO_INTERNET_RETRY: () => Vibrator.startVibration(),

  CALLBACK_FUNCTION: ({ action }) => {
    const callback = action.params?.callback;
    if (typeof callback === 'function') {
      unawaited(() => callback());
    }
  },

  NATIVE_OPEN_SETTINGS: (run) => {
    popScreenIfAsked(run);
    unawaited(nativeModule('SystemLauncher').openAppSettings);
  },
  NATIVE_EXIT_APP: leaveApp,
  CLIENT_APP_EXIT: leaveApp,

  // The views that carry these do the work.
  CLIENT_DOWNLOAD_QR: () => undefined,
  CARD_DETAILS_FETCHED_FAILURE: () => undefined,
} satisfies Partial<Record<ActionTypes, ActionCase>>;

function leaveApp(run: ActionRun): void {
  popScreenIfAsked(run);
  if (isAndroid) {
    unawaited(nativeModule('DeviceModule').exitApp);
  } else if (isIOS) {
    BackHandler.exitApp();
  }
}

function popScreenIfAsked({ action, view: { navigation } }: ActionRun): void {
  if (action.params?.popScreen && navigation?.canGoBack()) {
    navigation.goBack();
  }
}
