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
  setAuthenticationState,
  type AuthenticationState,
} from '@/session/AuthSlice';
import { getSession, isPinAsked } from '@/session/session';
import { openLanding } from './landing';
import { reportLaunch } from './launchReports';
import { pagesToReopen } from './paymentPages';

const isCheckRunning = (): boolean => currentState()?.Auth.isCheckRunning === true;

/** The page that asks for the app PIN is open, or may be the next one. */
export const isAppLocked = (): boolean => isCheckRunning() || isPinAsked();

/**
 * Has the user unlock the app: the phone covers it until a biometric check has passed; where there
 * is none, the app asks for its own PIN.
 */
export const authenticateThunk = createAsyncThunk('Auth/authenticateUser', checkUser, {
  // The tabs and the landing page may both ask for a check; one is enough.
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
    // The landing page may open under the phone's cover.
    dispatch(setAuthenticationState('BIOMETRIC_PENDING'));
    return 'AUTHENTICATED';
  }
  if (isWithoutUPI() && !(await hasAppPin())) {
    // The landing page opens during this call. The result of the check would delete it.
    dispatch(authenticateUser());
    return 'AUTHENTICATED';
  }
  dispatch(dismissLottieLoader());
  const closed = await routeToMPINScreen();
  if (authenticationState === 'POSTPONED') {
    dispatch(keepOpenPages(pagesToReopen(closed)));
  }
  // The result of the check comes a moment after its end, and no entry may slip in between.
  dispatch(setAuthenticationState('ROUTED_TO_MPIN'));
  if (landingPageAction?.action?.type === 'NAVIGATION') {
    void SplashScreenManager.hideSplashScreen('AuthSlice');
  }
  return 'ROUTED_TO_MPIN';
}

/** Only users of UPI have to set an app PIN. */
function isWithoutUPI(): boolean {
  const session = getSession();
  return session?.isLoggedIn === true && !session.isUPISessionActive;
}

/** UPI has ended while the app asked for a first PIN, which the user needn't set any more. */
export async function stopAskingForFirstPin(): Promise<void> {
  const hasNoPin = (await findAppPin()) === 'none';
  if (hasNoPin && isPinAsked() && isWithoutUPI()) {
    unlockApp();
  }
}

/**
 * Leaves nothing open but the page that asks for the app PIN, or for a first one. Gives the routes
 * that were open.
 */
export async function routeToMPINScreen(): Promise<readonly RouteDescriptor[]> {
  const hasNoPin = (await findAppPin()) === 'none';
  const closed = openRoutes();
  resetNavigationStack(
    Routes.MPIN,
    hasNoPin
      ? { url: '/setMPIN', MPINPageType: MPINPageTypes.SetMPINPage }
      : { url: '/enterMPIN', MPINPageType: MPINPageTypes.EnterMPINPage },
  );
  return closed;
}

/** So much time has passed since the last check that the next one is due. */
export function lockAgain(): void {
  dispatch(forceAuthenticationState());
  reportLaunch('BIOMETRIC_REINIT', { msg: 'Reinit Biometric' }, ['Relic']);
}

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

/** After that many the user has to press the button again. */
const PROMPTS = 3;

/** "Unlock now": the phone's prompt leads back into the locked app. */
export async function reauthenticate(): Promise<void> {
  // The prompt covers the app, which must not take that for being left.
  setIsBiometricRunning(true);
  let isUnlocked = false;
  try {
    for (let prompt = 1; prompt <= PROMPTS && !isUnlocked; prompt += 1) {
      isUnlocked = (await DeviceInfoManager.authenticateWithBiometric(now())) === true;
    }
  } finally {
    setIsBiometricRunning(false);
  }
  if (isUnlocked) {
    unlockApp();
  }
}

/** Locks the app: nothing stays open but the page that offers to unlock it. */
export function routeToAuthenticationRequiredScreen(): void {
  dispatch(dismissLottieLoader());
  resetNavigationStack(Routes.ErrorScreen, {
    url: '/error/reauthenticate',
    errorScreenType: 'AUTHENTICATION_REQUIRED',
  });
}
