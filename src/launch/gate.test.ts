/*
 * Delays the simulated phone far beyond ten seconds of fake time, which must cover two limited
 * waits in a row: for biometrics, then for the stored PIN.
 */
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { authenticateThunk } from './gate';

test('a phone that stays silent leaves the app to ask for its PIN', async () => {
  jest.useFakeTimers();
  phone.delay('DeviceModule', 'isRequiredBiometricAvailable', 1e8);
  phone.delay('SecureStorage', 'get', 1e8);
  const check = store.dispatch(authenticateThunk());
  await jest.advanceTimersByTimeAsync(10_000);
  expect((await check).payload).toBe('ROUTED_TO_MPIN');
});
