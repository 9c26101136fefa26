import './register';
import { store } from '@/app/store';
import { BIOMETRIC_REINIT_EVENT } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import { resetAuthenticationState } from '@/session/AuthSlice';
import { authenticateThunk } from './gate';

test('a check of the user expires after a while, even if the app draws no screen', () => {
  phone.raise('ActivityStateModule', BIOMETRIC_REINIT_EVENT);
  expect(store.getState().Auth.authenticationState).toBe('BIOMETRIC_FORCE');
  store.dispatch(resetAuthenticationState());
});

test('the app asks for its PIN if the phone doesn’t answer whether it has biometrics', async () => {
  jest.useFakeTimers();
  phone.delay('DeviceModule', 'isRequiredBiometricAvailable', 1e8);
  phone.delay('SecureStorage', 'get', 1e8);
  const check = store.dispatch(authenticateThunk());
  await jest.advanceTimersByTimeAsync(10_000);
  expect((await check).payload).toBe('ROUTED_TO_MPIN');
});
