import { createAsyncThunk } from '@reduxjs/toolkit';
import { openRoutes, resetNavigationStack } from '@/navigation/navigationService';
import type { RouteDescriptor } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/session';
import { now } from '@/platform/chance';
import { setIsBiometricRunning } from '@/platform/device/biometric';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { currentState, dispatch } from '@/platform/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { MPINPageTypes, findAppPin, hasAppPin } from '@/session/appPin';
import {
  authenticateUser,
  deleteLPC,
  forceAuthenticationState,
  keepOpenPages,
  launchSteps,
  setAuthenticationState,
  type AuthenticationState,
} from '@/session/AuthSlice';
import { getSession, isPinAsked } from '@/session/session';
import { openAfterUnlocking } from './landing';
import { reportLaunch } from './launchReports';
import { pagesToReopen } from './paymentPages';

const isCheckRunning = (): boolean => currentState()?.Auth.isCheckRunning === true;

/**
 * Whether the page that asks for the app PIN is open, or may open in a moment because a check of
 * the user is running.
 */
export const isAppLocked = (): boolean => isCheckRunning() || isPinAsked();

/**
 * Checks that the right user holds the phone. A phone with biometrics covers the app until the user
 * has passed its check. On other phones, the app asks for its own PIN.
 */
export const authenticateThunk = createAsyncThunk(launchSteps.userCheck, checkUser, {
  // Several parts of the app may ask for a check at the same time. One is enough.
  condition: () => !isCheckRunning(),
});

async function checkUser(): Promise<AuthenticationState> {
  reportLaunch('AUTHENTICATION_START', { msg: 'Authentication started' }, ['Relic']);
  const { authenticationState, landingPageAction } = currentState()?.Auth ?? {};
  if (authenticationState === 'ROUTED_TO_MPIN') {
    return 'ROUTED_TO_MPIN';
  }
  if (authenticationState === 'AUTHENTICATED' || authenticationState === 'BIOMETRIC_PENDING') {
    return 'AUTHENTICATED';
  }
  if (await DeviceInfoManager.isBiometricAvailable()) {
    // The phone covers the app, so the landing page can already open.
    dispatch(setAuthenticationState('BIOMETRIC_PENDING'));
    return 'AUTHENTICATED';
  }
  if (isWithoutUPI() && !(await hasAppPin())) {
    // This opens the landing page at once. It has to happen before this check ends, because the
    // result of the check deletes the landing page from the state.
    dispatch(authenticateUser());
    return 'AUTHENTICATED';
  }
  dispatch(dismissLottieLoader());
  const closed = await routeToMPINScreen();
  if (authenticationState === 'POSTPONED') {
    dispatch(keepOpenPages(pagesToReopen(closed)));
  }
  // The result of this check sets the same state a moment later. Without this line, an entry could
  // open a page in the meantime, in place of the one that asks for the PIN.
  dispatch(setAuthenticationState('ROUTED_TO_MPIN'));
  if (landingPageAction?.action?.type === 'NAVIGATION') {
    void SplashScreenManager.hideSplashScreen('AuthSlice');
  }
  return 'ROUTED_TO_MPIN';
}

/** Whether somebody is signed in without active UPI. These users don't have to set an app PIN. */
function isWithoutUPI(): boolean {
  const session = getSession();
  return session?.isLoggedIn === true && !session.isUPISessionActive;
}

/**
 * To be called when the user's UPI has ended. If the app is asking for a first PIN at that moment,
 * the user doesn't have to set one any more, and the app opens.
 */
export async function stopAskingForFirstPin(): Promise<void> {
  const hasNoPin = (await findAppPin()) === 'none';
  if (hasNoPin && isPinAsked() && isWithoutUPI()) {
    unlockApp();
  }
}

/**
 * Closes all pages and opens the one that asks for the app PIN. If there is no PIN yet, the user
 * has to set one. Returns the routes that were open before.
 */
export async function routeToMPINScreen(): Promise<readonly RouteDescriptor[]> {
  const hasNoPin = (await findAppPin()) === 'none';
  const closed = openRoutes();
  // The server may have ended the session in the meantime, and the login page is open then.
  if (getSession()?.isLoggedIn) {
    resetNavigationStack(
      Routes.MPIN,
      hasNoPin
        ? { url: '/setMPIN', MPINPageType: MPINPageTypes.SetMPINPage }
        : { url: '/enterMPIN', MPINPageType: MPINPageTypes.EnterMPINPage },
    );
  }
  return closed;
}

/** To be called when the app was away for so long that the last check of the user has expired. */
export function expireUserCheck(): void {
  dispatch(forceAuthenticationState());
  reportLaunch('BIOMETRIC_REINIT', { msg: 'Reinit Biometric' }, ['Relic']);
}

/**
 * Unlocks the app after the user has passed a check, and replaces the locked pages with the page
 * that the user came for. Callers can pass their own `open` if another page has to follow.
 *
 * The order matters: if the landing page were still in the state when the app becomes unlocked, the
 * route resolver would open it a second time.
 */
export function unlockApp(open: (landing?: LandingPageContext) => void = openAfterUnlocking): void {
  const landing = currentState()?.Auth.landingPageAction;
  dispatch(deleteLPC());
  open(landing);
  dispatch(authenticateUser());
}

/** How often the phone shows its prompt until the user has to press the button again. */
const MAX_PROMPTS = 3;

/** Handles the button "Unlock now" of a locked app: shows the phone's biometric prompt. */
export async function reauthenticate(): Promise<void> {
  // The prompt covers the app, which must not count as leaving it.
  setIsBiometricRunning(true);
  let isUnlocked = false;
  try {
    for (let prompt = 1; prompt <= MAX_PROMPTS && !isUnlocked; prompt += 1) {
      isUnlocked = (await DeviceInfoManager.authenticateWithBiometric(now())) === true;
    }
  } finally {
    setIsBiometricRunning(false);
  }
  if (isUnlocked) {
    unlockApp();
  }
}

/** Locks the app: closes all pages and opens the one with the button "Unlock now". */
export function routeToAuthenticationRequiredScreen(): void {
  dispatch(dismissLottieLoader());
  resetNavigationStack(Routes.ErrorScreen, {
    url: '/error/reauthenticate',
    errorScreenType: 'AUTHENTICATION_REQUIRED',
  });
}
