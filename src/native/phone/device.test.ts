/*
 * Checks what the app makes of the libraries' answers about the phone, the biometric prompt,
 * airplane mode and the app's state. Each test loads the device and activity modules for one
 * system, because the device module picks its calls while it loads. The mock variables are read at
 * each call, so a test can still change an answer after loading.
 */
import { AppState } from 'react-native';
import { loadAs } from '@/testing/phoneVariants';
import { ACTIVITY_STOP_EVENT, BIOMETRIC_REINIT_EVENT } from '../contracts/appState';
import { AIRPLANE_MODE_EVENT, SIM_CARD_EVENT } from '../contracts/device';

let mockId: string | null;
let mockPassed: object;
let mockIsAirplaneModeOn = false;
jest.mock('expo-application', () => ({
  getAndroidId: () => mockId,
  getIosIdForVendorAsync: async () => mockId,
  nativeApplicationVersion: '1.2.0',
  nativeBuildVersion: '12.0.1',
}));
jest.mock('expo-device', () => ({
  manufacturer: 'Google',
  modelName: 'Pixel 9',
  osVersion: '16',
}));
jest.mock('expo-local-authentication', () => ({ authenticateAsync: async () => mockPassed }));
jest.mock('expo-network', () => ({ isAirplaneModeEnabledAsync: async () => mockIsAirplaneModeOn }));

const loadOn = (system: 'android' | 'ios') =>
  loadAs(system, () => ({
    ...(require('./device') as typeof import('./device')),
    ...(require('./activityState') as typeof import('./activityState')),
  }));

test.each(['android', 'ios'] as const)(
  'on %s, libraries provide information about the phone',
  async (system) => {
    const { deviceModule } = loadOn(system);
    const osName = system === 'ios' ? 'iOS' : 'Android';
    mockId = 'dd96dec43fb81c97';
    expect(await deviceModule.getDeviceId?.()).toBe(mockId);
    expect(await deviceModule.getUserAgent?.()).toBe(
      `Payments/1.2.0 (${osName} 16; Google Pixel 9)`,
    );
    // The build number '12.0.1' is cut to its leading integer.
    expect(await deviceModule.getAppVersionNumber?.()).toBe(12);
    // A missing id must reject, not resolve to null.
    mockId = null;
    await expect(deviceModule.getDeviceId?.()).rejects.toThrow('no answer');
  },
);

// Only an error that ends in '_cancel' counts as cancelled, so 'lockout' is a failure.
test.each([
  [{ success: true }, 'AUTH_SUCCESS'],
  [{ success: false, error: 'lockout' }, 'AUTH_FAILURE'],
  [{ success: false, error: 'user_cancel' }, 'AUTH_CANCELLED'],
])('the result %j of a biometric prompt becomes %s', async (answer, biometricActionResult) => {
  mockPassed = answer;
  expect(await loadOn('ios').deviceModule.authenticateWithBiometric?.()).toMatchObject({
    biometricActionResult,
  });
});

test('each change of airplane mode is reported once, until the listener is removed', async () => {
  jest.useFakeTimers();
  const { listenToDevice } = loadOn('android');
  const hear = jest.fn();
  const switchTo = async (isOn: boolean) => {
    mockIsAirplaneModeOn = isOn;
    // Covers three polls of 1,000 ms, so a state that was reported at every poll would be heard
    // three times.
    await jest.advanceTimersByTimeAsync(3_000);
  };
  const stop = listenToDevice(AIRPLANE_MODE_EVENT, hear);
  // The first look only records the state, so starting with airplane mode off reports nothing.
  await switchTo(false);
  await switchTo(true);
  await switchTo(false);
  expect(hear.mock.calls).toEqual([[true], [false]]);
  stop?.();
  await switchTo(true);
  expect(hear).toHaveBeenCalledTimes(2);
  // Silence alone would not prove that the polling has ended, since the stop function also sets a
  // flag that mutes the listener.
  expect(jest.getTimerCount()).toBe(0);
});

test("events that no library raises are left to the app's native code", () => {
  const { listenToActivity, listenToDevice } = loadOn('ios');
  const hear = () => undefined;
  expect(listenToActivity(BIOMETRIC_REINIT_EVENT, hear)).toBeUndefined();
  expect(listenToDevice(SIM_CARD_EVENT, hear)).toBeUndefined();
  expect(listenToDevice(AIRPLANE_MODE_EVENT, hear)).toBeUndefined();
});

test('the app counts as stopped in the background, but not while a system dialog covers it', () => {
  const { listenToActivity } = loadOn('ios');
  const listening = jest.spyOn(AppState, 'addEventListener');
  const hear = jest.fn();
  listenToActivity(ACTIVITY_STOP_EVENT, hear);
  // Takes the handler that was given to AppState, so that the test can call it with a state
  // directly. Without a subscription it is undefined, and the last expectation fails.
  const [, tell] = listening.mock.lastCall ?? [];
  tell?.('inactive');
  expect(hear).not.toHaveBeenCalled();
  tell?.('background');
  expect(hear).toHaveBeenCalledTimes(1);
});
