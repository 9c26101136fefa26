import { AnimationType, Routes } from '@/navigation/Routes';
import { intentCloseData } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
import type { AppEntryRequestContext, LandingPageContext } from '@/network/wire/session';

/** These values and the answer itself decide where the app opens. */
export interface LandingConditions {
  entryType?: AppEntryRequestContext['appEntryRequestType'];
  invokeBiometric?: boolean;
  isUPISessionActive?: boolean;
  /** Address of the UPI home tab. */
  upiTabUrl?: string;
  /** Name of the route on screen. */
  currentRoute?: string;
}

/** Decides where the app opens. `redirect` is the action in the answer to the user-state call. */
export function landingOfUserState(
  redirect: Action,
  conditions: LandingConditions,
): LandingPageContext {
  const { invokeBiometric } = conditions;
  const { action, requestContext, closeIntentData, pageTimeout } = redirect.params ?? {};
  switch (redirect.type) {
    case 'CLIENT_INTENT_CLOSE':
      return {
        action: action as Action,
        screenParams: {
          intentCloseData: intentCloseData(redirect.type, { closeIntentData, pageTimeout }),
          requestContext,
        },
        invokeBiometric,
      };
    case 'CLIENT_IN_APP_INTENT_CLOSE':
      return {
        action: action as Action,
        screenParams: {
          intentCloseData: intentCloseData(redirect.type, { closeIntentData, pageTimeout }),
        },
        invokeBiometric,
      };
    default:
      return pageLanding(redirect, conditions);
  }
}

function pageLanding(redirect: Action, conditions: LandingConditions): LandingPageContext {
  const { entryType, upiTabUrl } = conditions;
  const opensUpiHome = Boolean(conditions.isUPISessionActive) && redirect.url === upiTabUrl;
  return {
    route: entryType === 'DEEPLINK' ? Routes.DeepLinkRoute : Routes.Home,
    screenParams: {
      refreshPage: 'SOFT_REFRESH',
      navigationAnimation: opensUpiHome ? AnimationType.ANIMATE_FADE_IN : undefined,
    },
    action: {
      ...redirect,
      params: { ...redirect.params, mode: landingMode(redirect, conditions) },
    },
    invokeBiometric: conditions.invokeBiometric,
  };
}

/**
 * A link that is opened while the user enters an amount closes the amount page. The home page stays
 * below the page of the link, so that the user can go back to it.
 */
function landingMode({ params }: Action, { entryType, currentRoute }: LandingConditions) {
  if (entryType === 'INTENT_PAY') {
    return 'clear';
  }
  const isInterruption = entryType === 'DEEPLINK' && currentRoute === Routes.AmountInput;
  return isInterruption && params?.mode !== 'clear' ? 'persist_homepage' : params?.mode;
}
