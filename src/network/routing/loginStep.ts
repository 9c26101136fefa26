import { resetToRoute } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';
import { EventManager } from '@/platform/analytics/EventManager';
import { limitWait } from '@/platform/async/limitWait';
import { callService } from '@/platform/services/callService';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { authenticateUser, deleteLPC } from '@/session/AuthSlice';
import { replaceSession } from '@/session/replaceSession';
import type { Answer } from './Answer';
import { navigateToScreen } from './navigateToScreen';

/** The user has signed in: the app takes up the session and opens where the login leads. */
export async function loginStep(
  { retUrl, cvpEnabled }: ActionResponseContext<'LOGIN_V2'>,
  { envelope: { SESSION } }: Answer,
): Promise<void> {
  if (SESSION?.isLoggedIn) {
    await replaceSession(SESSION);
    await limitWait(Promise.resolve(callService('updateUPILiteDetails'))).catch(() => undefined);
    endPinCheck();
  }
  if (SESSION?.accountId) {
    EventManager.setInitialData(SESSION.accountId);
  }
  if (!retUrl) {
    return;
  }
  if (cvpEnabled) {
    // By its address the page would open at once: the home tab stands for its own.
    resetToRoute(Routes.LOGIN_CVP, { url: retUrl });
  } else {
    navigateToScreen({ url: retUrl, params: { mode: 'clear' } });
  }
}

/** The session before may have ended at the page that asks for its app PIN, which is gone now. */
function endPinCheck(): void {
  if (currentState()?.Auth.authenticationState === 'ROUTED_TO_MPIN') {
    dispatch(deleteLPC());
    dispatch(authenticateUser());
  }
}
