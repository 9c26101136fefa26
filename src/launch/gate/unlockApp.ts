import { navigateToHomepage } from '@/navigation/navigationService';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';
import { startService } from '@/platform/services/startService';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { authenticateUser, deleteLPC } from '@/session/AuthSlice';
import { handleLandingPageContext } from '../landing/handleLandingPageContext';

/**
 * The user has shown who they are. What they came for opens in this very turn, in place of the
 * locked pages: were the landing page still waiting when the app hears of the unlocking, it would
 * open a second time. `open` is for those who know better where to go on.
 */
export function unlockApp(open: (landing?: LandingPageContext) => void = openLanding): void {
  const landing = currentState()?.Auth.landingPageAction;
  dispatch(deleteLPC());
  open(landing);
  dispatch(authenticateUser());
}

/** Opens the page that waited, or the home tab, and closes all others. */
export function openLanding(landing?: LandingPageContext): void {
  const action = landing?.action;
  if (!action) {
    navigateToHomepage();
    return;
  }
  handleLandingPageContext({
    ...landing,
    action: { ...action, params: { ...action.params, mode: 'clear' } },
  });
  if (action.type === 'CLIENT_UPSWING_INVOKE_DEEPLINKS') {
    startService('openPartnerCardLink', action);
  }
}
