import { currentRouteName, goBack, isRouteOpen } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import { startService } from '@/platform/services/startService';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import {
  deleteEntryMeta,
  deleteLPC,
  resetAuthenticationState,
  type AuthenticationState,
} from '@/session/AuthSlice';
import { handleLandingPageContext } from '../landing/handleLandingPageContext';
import { isNoInternetLanding } from '../landing/noInternetLanding';
import { mayLand } from './launchRules';
import type { LaunchView } from './LaunchView';

/** Opens each landing page once, as soon as it may open. */
export function createLander() {
  let landed: LandingPageContext | undefined;

  return (now: LaunchView, before?: LaunchView): void => {
    const { landing, authentication } = now;
    // One without an address stays in the state.
    if (!landing || landing === landed) {
      return;
    }
    if (mayLand(now)) {
      landed = landing;
      land(landing, authentication);
    } else if (authentication === 'ROUTED_TO_MPIN' && landing !== before?.landing) {
      uncoverPinPage();
    }
  };
}

function land(landing: LandingPageContext, authentication?: AuthenticationState): void {
  const { action } = landing;
  if (action?.type === 'CLIENT_UPSWING_INVOKE_DEEPLINKS' && authentication === 'AUTHENTICATED') {
    startService('openPartnerCardLink', action);
  }
  handleLandingPageContext(landing, currentState()?.Auth.appLaunchState);
  if (action?.url) {
    dispatch(deleteLPC());
  }
  if (authentication === 'ROUTED_TO_MPIN' && !isRouteOpen(Routes.MPIN)) {
    // What waits for the app PIN would wait for ever: the landing has closed the page that asks.
    dispatch(resetAuthenticationState());
  }
  if (!isNoInternetLanding(landing)) {
    dispatch(deleteEntryMeta());
  }
  void SplashScreenManager.hideSplashScreen('landingPageContextReady');
}

/** The server had failed and was asked again from an error page; its answer waits for the PIN. */
function uncoverPinPage(): void {
  if (currentRouteName() === Routes.ErrorScreen) {
    dispatch(dismissLottieLoader());
    goBack();
  }
}
