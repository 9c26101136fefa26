import { getBottomTabInitialUrls, getTabNameFromHistory } from '@/navigation/bottomTabConfig';
import {
  canGoBack,
  goBack,
  navigateToHomepage,
  openRoutes,
  push,
  pushOnTop,
  replaceNavigationStack,
} from '@/navigation/navigationService';
import { pageInFront } from '@/navigation/place';
import type { OpenRoute } from '@/navigation/routeDescriptor';
import { Routes, type TransactionMode } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionType, ActionTypes } from '@/network/wire/actionTypes';
import {
  IntentTransactionUserAbortData,
  type IntentCloseData,
  type IntentPayData,
  type SendMoneyInitParams,
} from '@/network/wire/payment';
import { isIOS } from '@/platform/system/platform';
import { encodeStrBase64 } from '@/platform/text/base64';
import type { ActionCase, ActionInvocation } from '@/serverPages/actions/ActionInvocation';
import { defaultActionHandler } from '@/serverPages/actions/serverCalls';
import { presentOutsideRequest } from '@/session/outsideRequest';
import { IntentPayUtil, isAskedForInside } from './IntentPayUtil';
import { startedPayment } from './startedPayment';

const payByUpi = openPaymentPage('UPI');
const payByMandate = openPaymentPage('AUTOPAY');

/** The actions that move money, or end a payment that another app or a web page asked for. */
export const paymentCases = {
  KVUPI__SEND_MONEY_INIT_V2: sendMoney,
  KVUPI__SEND_MONEY_INIT: payByUpi,
  KVUPI__ACCEPT_COLLECT_REQUEST_INIT: payByUpi,
  KVUPI__AUTOPAY_REVOKE: payByUpi,
  KVUPI__AUTOPAY_UPDATE: payByUpi,
  KVUPI__BANK_ACCOUNT_SET_PIN_CARD_INIT: payByUpi,
  KVUPI__BANK_ACCOUNT_CHANGE_PIN_INIT: payByUpi,
  KVUPI__BANK_ACCOUNT_SET_PIN_UID_INIT: payByUpi,
  KVUPI__UPI_LITE_DEREGISTRATION: payByUpi,
  KVUPI__UPI_LITE_ADD_MONEY_INIT: payByUpi,
  KVUPI__LITE_AUTOLOAD_CREATE_INIT: payByUpi,
  KVUPI__LITE_AUTOLOAD_PAUSE_INIT: payByUpi,
  KVUPI__LITE_AUTOLOAD_UNPAUSE_INIT: payByUpi,
  KVUPI__LITE_AUTOLOAD_CANCEL_INIT: payByUpi,
  KVUPI__AUTOPAY_INIT: payByMandate,
  KVUPI__AUTOPAY_APPROVE_INIT: payByMandate,
  KVUPI__AUTOPAY_PAUSE_INIT: payByMandate,
  KVUPI__AUTOPAY_UNPAUSE_INIT: payByMandate,
  KVREWARDS__INITIATE_REDEMPTION: openPaymentPage('REWARDS'),

  KVUPI__ACCEPT_COLLECT_REQUEST_PAY: defaultActionHandler,
  KVUPI__DECLINE_COLLECT_REQUEST: callAndReturn,
  KVUPI__BLOCK_USER: callAndReturn,

  CLIENT_HANDLE_BACKPRESS: ({ action: { url = '', screenType } }) =>
    push(Routes.ErrorScreen, { url, screenType, errorScreenType: 'CANCEL_PAY' }),
  CLIENT_INTENT_CLOSE: ({ action }) => endIntent(outcomeIn(action)),
  CLIENT_IN_APP_INTENT_CLOSE: ({ action }) =>
    endIntent({ ...outcomeIn(action), isInAppIntent: true }),
  CLIENT_CANCEL_INTENT_TXN: () => {
    const end = atOnce(IntentTransactionUserAbortData);
    if (isIOS) {
      navigateToHomepage();
      // Home is open already, and must not be opened a second time.
      IntentPayUtil.getInstance().closeIntentWithData(end, () => false);
    } else {
      // The payment's page may be the only open one.
      if (canGoBack()) {
        goBack();
      }
      IntentPayUtil.getInstance().closeIntentWithData(end);
    }
  },
  WEBVIEW_PAYMENT_INTENT: payForWebPage,
} satisfies Partial<Record<ActionType | ActionTypes, ActionCase>>;

const PAYMENT_PAGE = '/txn/paymode/status';

/** Opens the payment page, which sends the action, asks for the UPI PIN and shows the result. */
function openPaymentPage(transactionMode: TransactionMode): ActionCase {
  return ({ action, options }) =>
    pushOnTop(Routes.UPIRoute, {
      url: PAYMENT_PAGE,
      retAction: action,
      requestParams: options,
      transactionMode,
      screenParams: originOf(action),
    });
}

function sendMoney({ action, options }: ActionInvocation): void {
  const { shownPayee, ...params } = {
    ...action.params,
    ...options?.formData,
  } as SendMoneyInitParams;
  const retAction = { ...action, params };
  const open = params.navigationMode === 'replace' ? replaceNavigationStack : pushOnTop;
  open(Routes.UPIRoute, {
    url: PAYMENT_PAGE,
    retAction,
    transactionMode: 'UPI',
    screenParams: { isOpeFlow: true, shownPayee, ...originOf(retAction) },
  });
}

/**
 * Says who has asked for the payment, and what was typed on its first page. All later pages of the
 * payment get this, because the first one may have closed by then.
 */
const originOf = (action: Action) => ({
  // Another app may have asked since the amount page has opened.
  outsideRequest: pageInFront()?.params?.screenParams?.outsideRequest ?? presentOutsideRequest(),
  ...(isAskedForInside() && { isInternalIntent: true }),
  started: startedPayment(action),
});

/**
 * Tells the server where the user was when the request for money came in. Its answer leads there.
 */
function callAndReturn({ action: { type, params }, options, view }: ActionInvocation): void {
  const returnUrl = urlBelowNotification(openRoutes());
  void view.startCall({
    payload: { actionRequestContext: { type, ...params, ...options, returnUrl } },
  });
}

/**
 * The address of the page under an open push message, or null if no push message is open. It is
 * empty if there is no such page or the page has no address.
 */
export function urlBelowNotification(routes: readonly OpenRoute[]): string | null | undefined {
  const position = routes.findIndex(({ name }) => name === Routes.InAppNotificationScreen);
  if (position < 0) {
    return null;
  }
  const below = routes[position - 1];
  if (below?.name === Routes.BottomTab) {
    return getBottomTabInitialUrls().get(getTabNameFromHistory(below.state) ?? '');
  }
  // A screen without an address has a key that the navigator has made up.
  return below?.params?.url ? below.key : '';
}

function endIntent(outcome: IntentCloseData): void {
  IntentPayUtil.getInstance().closeIntentWithData(outcome);
}

const outcomeIn = ({ params }: Action) =>
  atOnce((params?.closeIntentData as IntentPayData | undefined) ?? {});

const atOnce = (intentPayData: IntentPayData): IntentCloseData => ({
  intentPayData,
  intentClosePageTimeout: 0,
});

/** Opens the amount page as for a scanned code. */
function payForWebPage({ action: { params = {} } }: ActionInvocation): void {
  const { upiIntent, paymentInitSource, redirectUrl } = params as Partial<Record<string, string>>;
  if (!upiIntent) {
    return;
  }
  const source = paymentInitSource ? `&paymentInitSource=${paymentInitSource}` : '';
  const redirection = redirectUrl ? `&redirectionUrl=${encodeStrBase64(redirectUrl)}` : '';
  push(Routes.AmountInput, {
    url: '/txn/amt',
    screenParams: {
      initialAction: {
        type: 'KVUPI__INTENT_PAY',
        params: {},
        tracking: {},
        loginType: 'LOGIN_NOT_REQUIRED',
      },
      qrScannedData: `${upiIntent}${source}${redirection}`,
      isIntentPay: true,
      isInternalIntent: true,
    },
  });
}
