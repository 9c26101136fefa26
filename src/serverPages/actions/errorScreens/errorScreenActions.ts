import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { isIOS } from '@/platform/system/platform';

/** Creates an action. By default, its taps aren't reported and it needs no login. */
export function clientAction(type: string, fields?: Partial<Action>): Action {
  return { type, params: {}, tracking: {}, loginType: 'LOGIN_NOT_REQUIRED', ...fields };
}

/** Opens the page on which the user chooses a SIM card. */
export const ErrorScreenNavigationAction = clientAction(ActionTypes.NAVIGATION, {
  url: '/upi/onboard/sim_select',
  params: { mode: 'clear' },
});

export const UserLogoutAction = clientAction('KVLOGIN__LOGOUT', { params: { mode: 'clear' } });

export const iOSClientSendMessageAction = clientAction(ActionTypes.KVUPI__SIM_BINDING, {
  params: { simInfoList: [], sim: -1 },
  loginType: 'LEGACY_LOGIN',
});

export const NoInternetAction = clientAction(ActionTypes.NO_INTERNET_RETRY);
export const ClientRefetchPageAction = clientAction(ActionTypes.CLIENT_REFETCH_PAGE);
export const ClientRetriggerAction = clientAction(ActionTypes.CLIENT_RETRIGGER_ACTION);
export const ClientRetriggerUserStateAction = clientAction(ActionTypes.CLIENT_RETRIGGER_USER_STATE);
export const ClosePageAction = clientAction(ActionTypes.CLIENT_CLOSE_PAGE);
export const CancelIntentAction = clientAction(ActionTypes.CLIENT_CANCEL_INTENT_TXN);
export const ExitAppAction = clientAction(ActionTypes.CLIENT_APP_EXIT, {
  params: { popScreen: true },
});
export const ReauthenticateAction = clientAction(ActionTypes.CLIENT_REAUTHENTICATE, {
  loginType: 'LEGACY_LOGIN',
});

// Both addresses open the payment enquiry in the SDK of the card partner.
export const UPSWING_CARD_ANDROID_DEEPLINK_URL = `${WEB_ORIGIN}/KVRA?action=webview&redirect=deeplink-manager/scc/VIEW_PAYMENT_ENQUIRY`;
export const UPSWING_CARD_IOS_DEEPLINK_URL =
  'upswing-access-partner-kvra://?route=deeplink-manager/scc/VIEW_PAYMENT_ENQUIRY';

export const BackToPartnerCardAction = clientAction(ActionTypes.CLIENT_UPSWING_INVOKE_DEEPLINKS, {
  params: {
    deeplinkIos: UPSWING_CARD_IOS_DEEPLINK_URL,
    deeplink: UPSWING_CARD_ANDROID_DEEPLINK_URL,
  },
});

export const DBErrorCTATracking = {
  wn: WIDGET_NAME.Footer_Widget,
  en: 'DBErrorCTAClicked_wd_it',
  iid: `${WIDGET_NAME.Footer_Widget}-${newId()}`,
  pn: 'DBError',
};

/** Makes the taps of an action count as taps on the error screen of a device binding. */
export function withErrorTracking(
  action: Action,
  DBErrorCTAClicked: 'TryAgain' | 'Logout',
): Action {
  return { ...action, tracking: { ...DBErrorCTATracking, DBErrorCTAClicked } };
}

/**
 * Tries the device binding again. On iOS, the app sends the SMS again. On Android, the user first
 * chooses the SIM card again.
 */
export const RetryBindingAction = withErrorTracking(
  isIOS ? iOSClientSendMessageAction : ErrorScreenNavigationAction,
  'TryAgain',
);
