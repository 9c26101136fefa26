import { AnimationType, Routes } from '@/navigation/Routes';
import { intentCloseData } from '@/network/routing/endOfPayment';
import type { Action } from '@/network/wire/action';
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
      return pageLanding(redirect, setting);
  }
}

function pageLanding(redirect: Action, setting: LandingSetting): LandingPageContext {
  const { entryType, upiTabUrl } = setting;
  const opensUpiHome = Boolean(setting.isUPISessionActive) && redirect.url === upiTabUrl;
  return {
    route: entryType === 'DEEPLINK' ? Routes.DeepLinkRoute : Routes.Home,
    screenParams: {
      refreshPage: 'SOFT_REFRESH',
      navigationAnimation: opensUpiHome ? AnimationType.ANIMATE_FADE_IN : undefined,
    },
    action: {
      ...redirect,
      params: { ...redirect.params, mode: landingMode(redirect, setting) },
    },
    invokeBiometric: setting.invokeBiometric,
  };
}

/** A payment that a link interrupts is closed, but there has to be a way home from the link's page. */
function landingMode({ params }: Action, { entryType, currentRoute }: LandingSetting) {
  if (entryType === 'INTENT_PAY') {
    return 'clear';
  }
  const isInterruption = entryType === 'DEEPLINK' && currentRoute === Routes.AmountInput;
  return isInterruption && params?.mode !== 'clear' ? 'persist_homepage' : params?.mode;
}
