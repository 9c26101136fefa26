import { navigate, resetNavigationStack, resetToRoute } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { EventManager } from '@/platform/analytics/EventManager';
import { limitWait } from '@/platform/async';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { currentState, dispatch } from '@/platform/storeRef';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { findAppPin, MPINPageTypes } from '@/session/appPin';
import { authenticateUser, deleteLPC } from '@/session/AuthSlice';
import type { AnsweredCall } from './answeredCall';
import { navigateToScreen } from './navigateToScreen';

/** Opens the page that a login leads to. The session of the user has been stored already. */
export async function loginStep(
  { retUrl, cvpEnabled }: ActionResponseContext<'LOGIN_V2'>,
  { envelope: { SESSION }, isOutdated }: AnsweredCall,
): Promise<void> {
  if (SESSION?.isLoggedIn) {
    await limitWait(Promise.resolve(makeUpcall('updateUPILiteDetails'))).catch(() => undefined);
    if (isOutdated()) {
      return;
    }
    markAsUnlocked();
  }
  if (SESSION?.accountId) {
    EventManager.setInitialData(SESSION.accountId);
  }
  if (!retUrl) {
    return;
  }
  if (cvpEnabled) {
    // `resetNavigationStack` would choose the route by the address, and so skip this screen.
    resetToRoute(Routes.LOGIN_CVP, { url: retUrl });
  } else {
    navigateToScreen({ url: retUrl, params: { mode: 'clear' } });
  }
}

/**
 * A user who has just signed in doesn't have to unlock the app. If the previous session ended at
 * the page that asks for its app PIN, the page that was to open afterwards is forgotten.
 */
function markAsUnlocked(): void {
  const { authenticationState } = currentState()?.Auth ?? {};
  if (authenticationState === 'ROUTED_TO_MPIN') {
    dispatch(deleteLPC());
  }
  if (!authenticationState || ['ROUTED_TO_MPIN', 'POSTPONED'].includes(authenticationState)) {
    dispatch(authenticateUser());
  }
}

/** Has the user set or change the app PIN, and then opens the page that the answer names. */
export async function appPinStep({
  clientUri,
  postMpinExecutionAction: next,
}: ActionResponseContext<'KVUPI__CLIENT_MPIN_ACTION_RESPONSE'>): Promise<void> {
  if (next?.url) {
    await pinSteps.get(clientUri)?.(next.url, next);
  }
}

/** Parameters of the page for a new app PIN. `retAction` runs afterwards. */
export function setPinPage(retAction: Action | undefined): PageRouteParams {
  return { url: '/setMPIN', retAction, MPINPageType: MPINPageTypes.SetMPINPage };
}

type PinStep = (url: string, retAction: Action) => Promise<void>;

const pinSteps = new Map<string | undefined, PinStep>([
  [
    '/set-app-pin',
    async (url, retAction) => {
      if (await DeviceInfoManager.isBiometricAvailable()) {
        resetNavigationStack(Routes.SIMSelection, { url });
        dispatch(authenticateUser());
      } else if ((await findAppPin()) === 'none') {
        resetNavigationStack(Routes.MPIN, setPinPage(retAction));
      } else {
        resetNavigationStack(Routes.SIMSelection, { url });
      }
    },
  ],
  [
    '/change-app-pin',
    async (_, retAction) => {
      const hasNoPin = (await findAppPin()) === 'none';
      navigate(
        Routes.MPIN,
        hasNoPin
          ? setPinPage(retAction)
          : { url: '/changeMPIN', retAction, MPINPageType: MPINPageTypes.OldMPINPage },
      );
    },
  ],
]);
