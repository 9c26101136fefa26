import { AnimationType, Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type {
  FailedTxnResponseContext,
  IntentCloseData,
  IntentPayData,
} from '@/network/wire/payment';
import type { AppEntryRequestContext, LandingPageContext } from '@/network/wire/session';

/** What the landing depends on beside the answer. */
export interface LandingSetting {
  entryType?: AppEntryRequestContext['appEntryRequestType'];
  invokeBiometric?: boolean;
  isUPISessionActive?: boolean;
  /** Address of the UPI home tab. */
  upiTabUrl?: string;
  /** Name of the route on screen. */
  currentRoute?: string;
}

/** Where the app opens, from the action that the user-state answer redirects to. */
export function landingOfUserState(redirect: Action, setting: LandingSetting): LandingPageContext {
  const { invokeBiometric } = setting;
  const { action, requestContext, closeIntentData, pageTimeout } = redirect.params ?? {};
  switch (redirect.type) {
    case 'CLIENT_INTENT_CLOSE':
      return {
        action: action as Action,
        screenParams: {
          intentCloseData: intentCloseData(closeIntentData, pageTimeout),
          requestContext,
        },
        invokeBiometric,
      };
    case 'CLIENT_IN_APP_INTENT_CLOSE':
      return {
        action: action as Action,
        screenParams: {
          intentCloseData: {
            ...intentCloseData(closeIntentData, pageTimeout),
            isInAppIntent: true,
          },
        },
        invokeBiometric,
      };
    default:
      return pageLanding(redirect, setting);
  }
}

function pageLanding(redirect: Action, setting: LandingSetting): LandingPageContext {
  const { entryType, upiTabUrl } = setting;
  const opensUpiHome = Boolean(setting.isUPISessionActive) && redirect.url === upiTabUrl;
  const clearsStack =
    entryType === 'INTENT_PAY' ||
    (entryType === 'DEEPLINK' && setting.currentRoute === Routes.AmountInput);
  return {
    route: entryType === 'DEEPLINK' ? Routes.DeepLinkRoute : Routes.Home,
    screenParams: {
      refreshPage: 'SOFT_REFRESH',
      navigationAnimation: opensUpiHome ? AnimationType.ANIMATE_FADE_IN : undefined,
    },
    action: {
      ...redirect,
      params: { ...redirect.params, mode: clearsStack ? 'clear' : redirect.params?.mode },
    },
    invokeBiometric: setting.invokeBiometric,
  };
}

/** Until the other app gets control back, unless the server says how long. */
const CLOSE_AFTER_MS = 3000;

/** How a payment for another app ends, from what an answer or a redirect says of it. */
export function intentCloseData(payData: unknown, pageTimeout: unknown): IntentCloseData {
  return {
    intentPayData: (payData as IntentPayData | undefined) ?? {},
    intentClosePageTimeout: Number(pageTimeout) || CLOSE_AFTER_MS,
  };
}

/** The amount page that a declined payment returns to. */
export function pageAfterDecline(
  failedTxnResponseContext: FailedTxnResponseContext,
): PageRouteParams {
  const { mode, paymentAddress } = failedTxnResponseContext.dataMap ?? {};
  return {
    url: '/txn/amt/v3',
    requestContext: { mode, paymentAddress, type: 'KVUPI__SEND_MONEY' },
    requestParams: { failedTxnResponseContext },
  };
}
