import { createAsyncThunk } from '@reduxjs/toolkit';
import { limitWait } from '@/platform/async/limitWait';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { services } from '@/platform/services/services';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { setAuthenticationState, type AuthenticationState } from '@/session/AuthSlice';
import { reportLaunch } from '../entry/reportLaunch';
import { routeToMPINScreen } from './routeToMPINScreen';

/** The tabs and the landing page may both ask for a check; one is enough. */
let isChecking = false;

/** The page that asks for the app PIN is open, or may be the next one. */
export const isAppLocked = (): boolean =>
  isChecking || currentState()?.Auth.authenticationState === 'ROUTED_TO_MPIN';

/**
 * Has the user unlock the app: the phone covers it until a biometric check has passed; where there
 * is none, the app asks for its own PIN.
 */
export const authenticateThunk = createAsyncThunk(
  'Auth/authenticateUser',
  async () => {
    isChecking = true;
    try {
      return await checkUser();
    } finally {
      isChecking = false;
    }
  },
  { condition: () => !isChecking },
);

async function checkUser(): Promise<AuthenticationState> {
  reportLaunch('AUTHENTICATION_START', { msg: 'Authentication started' }, ['Relic']);
  const { authenticationState, landingPageAction } = currentState()?.Auth ?? {};
  if (authenticationState && authenticationState !== 'BIOMETRIC_FORCE') {
    return authenticationState === 'ROUTED_TO_MPIN' ? 'ROUTED_TO_MPIN' : 'AUTHENTICATED';
  }
  if (await hasBiometrics()) {
    // The landing page may open under the phone's cover.
    dispatch(setAuthenticationState('BIOMETRIC_PENDING'));
    return 'AUTHENTICATED';
  }
  dispatch(dismissLottieLoader());
  await routeToMPINScreen();
  // The result of the check comes a moment after its end, and no entry may slip in between.
  dispatch(setAuthenticationState('ROUTED_TO_MPIN'));
  if (landingPageAction?.action?.type === 'NAVIGATION') {
    void SplashScreenManager.hideSplashScreen('AuthSlice');
  }
  return 'ROUTED_TO_MPIN';
}

/** A phone that doesn't say so has the app ask for its PIN: no failure may leave the app open. */
const hasBiometrics = () => limitWait(DeviceInfoManager.isBiometricAvailable()).catch(() => false);

services.register('authenticateUser', () => void dispatch(authenticateThunk()));
