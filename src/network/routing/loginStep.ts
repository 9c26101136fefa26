import type { Answer } from './Answer';
import { navigateToScreen } from './navigateToScreen';

import { resetToRoute } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { EventManager } from '@/platform/analytics/EventManager';
import { callService } from '@/platform/services/callService';
import { dispatch } from '@/platform/store/storeRef';
import { updateSession } from '@/session/updateSession';

import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';

/** The user has signed in: the app takes up the session and opens where the login leads. */
export async function loginStep(
  { retUrl, cvpEnabled }: ActionResponseContext<'LOGIN_V2'>,
  { envelope: { SESSION } }: Answer,
): Promise<void> {
  await callService('finishCleanup');
  if (SESSION?.isLoggedIn) {
    await dispatch(updateSession(SESSION));
    await callService('updateUPILiteDetails');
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
