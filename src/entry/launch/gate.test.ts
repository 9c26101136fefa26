import './register';
import { store } from '@/app/store';
import { BIOMETRIC_REINIT_EVENT } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import { resetAuthenticationState } from '@/session/AuthSlice';
import { authenticateThunk } from './gate';

test('after a while the next check is due, whether or not the app is drawn', () => {
  phone.raise('ActivityStateModule', BIOMETRIC_REINIT_EVENT);
  expect(store.getState().Auth.authenticationState).toBe('BIOMETRIC_FORCE');
  store.dispatch(resetAuthenticationState());
});

test('a phone that stays silent leaves the app to ask for its PIN', async () => {
  jest.useFakeTimers();
  phone.delay('DeviceModule', 'isRequiredBiometricAvailable', 1e8);
  phone.delay('SecureStorage', 'get', 1e8);
  const check = store.dispatch(authenticateThunk());
  await jest.advanceTimersByTimeAsync(10_000);
  expect((await check).payload).toBe('ROUTED_TO_MPIN');
});
