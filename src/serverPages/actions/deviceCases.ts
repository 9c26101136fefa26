/*
 * Maps action types to handlers that vibrate, open the settings or a link, copy text, share or
 * quit the app. A handler receives the whole invocation and reads what it needs from it, mostly
 * `action.params`, and `navigation` where a screen may have to close first. The native calls are
 * started through `unawaited`, so those handlers return at once, while `CLIENT_SHARE_IMAGE` lets
 * its caller wait for the sharing. `satisfies` rejects a key that isn't an action type, and
 * importers still see exactly which keys exist.
 */
import { BackHandler } from 'react-native';
import { Vibrator } from '@/designsystem/feedback/Vibrator';
import { nativeModule } from '@/native/nativeModule';
import { share } from '@/network/routing/share';
import type { ActionTypes } from '@/network/wire/actionTypes';
import { unawaited } from '@/platform/async';
import { textOf } from '@/platform/json';
import { ANDROID_STORE_LINK, APP_STORE_LINK } from '@/platform/settings/buildSettings';
import { dispatch } from '@/platform/storeRef';
import { copyToClipboard } from '@/platform/system/copyToClipboard';
import { isAndroid, isIOS } from '@/platform/system/platform';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import type { ActionCase, ActionInvocation } from './ActionInvocation';

/** The actions that use the phone and not the backend. */
export const deviceCases = {
  NO_INTERNET_RETRY: () => Vibrator.startVibration(),

  CALLBACK_FUNCTION: ({ action }) => {
    const callback = action.params?.callback;
    // JSON has no functions, so only an action that was built inside the app can pass this check.
    // With any other value, nothing happens.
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

  FORCE_APP_UPDATE: () => {
    if (isAndroid) {
      openAddress(ANDROID_STORE_LINK);
    } else if (isIOS) {
      openAddress(APP_STORE_LINK);
    }
  },

  CLIENT_SEND_MAIL: ({ action: { params } }) => {
    // The subject and the body are already encoded for use in an address.
    const query = `subject=${textOf(params?.subject)}&body=${textOf(params?.body)}`;
    openAddress(`mailto:${textOf(params?.mailTo)}?${query}`);
  },
  CLIENT_COPY_TO_CLIPBOARD: ({ action: { params } }) => {
    // Without a text, the clipboard keeps its content and no message appears.
    const text = textOf(params?.clipboardText);
    if (text) {
      copyToClipboard(text);
      // `??` replaces only a missing nudge text, so an action can bring its own.
      const message = textOf(params?.clipboardNudgeText ?? 'Text Copied');
      dispatch(triggerSnack({ snackbarType: 'INFO', message, duration: 2000 }));
    }
  },

  /** The view does the sharing, because it may have a picture to share with the text. */
  CLIENT_SHARE: ({ action, onShare }) => {
    const context = action.params?.dataAction?.shareContext;
    if (context) {
      onShare?.(context);
    }
  },
  CLIENT_SHARE_IMAGE: async ({ action }) => {
    const context = action.params?.dataAction?.shareContext;
    if (context) {
      await share(context);
    }
  },

  // Views handle these two types themselves. The cases only keep them from being sent to the
  // backend.
  CLIENT_DOWNLOAD_QR: () => undefined,
  CARD_DETAILS_FETCHED_FAILURE: () => undefined,
} satisfies Partial<Record<ActionTypes, ActionCase>>;

function openAddress(url: string): void {
  unawaited(() => nativeModule('SystemLauncher').openUrl(url));
}

function leaveApp(run: ActionInvocation): void {
  popScreenIfAsked(run);
  if (isAndroid) {
    unawaited(nativeModule('DeviceModule').exitApp);
  } else if (isIOS) {
    BackHandler.exitApp();
  }
}

function popScreenIfAsked({ action, view: { navigation } }: ActionInvocation): void {
  // Nothing is popped at the root of the stack, or for a view without `navigation`, such as the
  // one that `askBackend` passes.
  if (action.params?.popScreen && navigation?.canGoBack()) {
    navigation.goBack();
  }
}
