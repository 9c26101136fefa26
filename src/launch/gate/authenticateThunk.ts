import { createAsyncThunk } from '@reduxjs/toolkit';

import { reportLaunch } from '../entry/reportLaunch';
import { routeToMPINScreen } from './routeToMPINScreen';

import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { services } from '@/platform/services/services';
import { currentState, dispatch } from '@/platform/store/storeRef';
import { SplashScreenManager } from '@/platform/system/SplashScreenManager';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { setAuthenticationState, type AuthenticationState } from '@/session/AuthSlice';

/** The tabs and the landing page may both ask for a check; one is enough. */
let isChecking = false;
export const isCheckRunning = () => isChecking;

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
  if (landingPageAction?.action?.type === 'NAVIGATION') {
    void SplashScreenManager.hideSplashScreen('AuthSlice');
  }
  return 'ROUTED_TO_MPIN';
}

/** A phone that can't say so has the app ask for its PIN: no failure may leave the app open. */
const hasBiometrics = () => DeviceInfoManager.isBiometricAvailable().catch(() => false);

services.register('authenticateUser', () => void dispatch(authenticateThunk()));
