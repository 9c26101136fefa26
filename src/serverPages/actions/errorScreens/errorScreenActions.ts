import type { Action } from '@/network/wire/action';
import { ActionTypes } from '@/network/wire/actionTypes';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { isIOS } from '@/platform/system/platform';

/** An action that isn't reported and asks for no login, unless `fields` say otherwise. */
export function clientAction(type: string, fields?: Partial<Action>): Action {
  return { type, params: {}, tracking: {}, loginType: 'LOGIN_NOT_REQUIRED', ...fields };
}

/** Chooses the SIM anew. */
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

// Both open the payment enquiry of the partner's cards.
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

/** The action with its taps reported as those of a device-binding error. */
export function reported(action: Action, DBErrorCTAClicked: 'TryAgain' | 'Logout'): Action {
  return { ...action, tracking: { ...DBErrorCTATracking, DBErrorCTAClicked } };
}

/** iOS lets the app send the SMS again; elsewhere the user picks the SIM that sends it. */
export const RetryBindingAction = reported(
  isIOS ? iOSClientSendMessageAction : ErrorScreenNavigationAction,
  'TryAgain',
);
