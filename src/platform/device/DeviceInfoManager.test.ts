/*
 * Checks the device facts and the biometric prompt against a simulated phone, which can answer,
 * reject, lose a module or never reply. Its answers and recorded events are shared state, hence
 * the reset before each test.
 */
import { act, renderHook } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { loadAs } from '@/testing/phoneVariants';
import { DeviceInfoManager, useAirplaneModeStatus } from './DeviceInfoManager';

beforeEach(() => phone.reset());

// With a start time of 1000, a prompt shown at 1500 reports 500. '0' parses to 0 and '' to NaN,
// both falsy, so neither is reported. CANCELLED has no entry among the outcomes and gives
// undefined, but its time is still reported, because that happens before the outcome is looked up.
test.each([
  ['1500', 'AUTH_SUCCESS', true, [500]],
  ['0', 'AUTH_SUCCESS', true, []],
  ['', 'AUTH_FAILURE', false, []],
  ['1500', 'CANCELLED', undefined, [500]],
])(
  'a biometric prompt shown at "%s" that ends in %s gives %s',
  async (shownAt, ending, answer, reportedTimes) => {
    phone.answer('DeviceModule', 'authenticateWithBiometric', {
      invokeBiometricTimestamp: shownAt,
      biometricActionResult: ending,
    });
    expect(await DeviceInfoManager.authenticateWithBiometric(1000)).toBe(answer);
    const reports = phone.events.filter(({ name }) => name === 'BIOMETRIC_INVOKED');
    expect(reports.map(({ attributes }) => attributes.timeTaken)).toEqual(reportedTimes);
  },
);

test('a biometric prompt that fails does not authenticate the user', async () => {
  phone.reject('DeviceModule', 'authenticateWithBiometric', new Error('no hardware'));
  expect(await DeviceInfoManager.authenticateWithBiometric(0)).toBe(false);
});

test('a native call that the build lacks throws an error, or returns false or undefined', async () => {
  expect(await DeviceInfoManager.fetchAndroidSDKVersion()).toBe(36);
  // From here on each call shows its own fallback: a named error, false, undefined or, for the
  // unguarded device id, the error about the module itself.
  phone.remove('DeviceModule');
  await expect(DeviceInfoManager.fetchAndroidSDKVersion()).rejects.toThrow(
    'getAndroidSDKVersion API not supported',
  );
  await expect(DeviceInfoManager.fetchOpenGlVersion()).rejects.toThrow(
    'getOpenGlVersion API not supported',
  );
  expect(await DeviceInfoManager.isIPhoneWithNotch()).toBe(false);
  expect(await DeviceInfoManager.fetchAdvertisementInfo()).toBeUndefined();
  await expect(DeviceInfoManager.fetchDeviceId()).rejects.toThrow('DeviceModule');
});

test('biometrics count as unavailable if the phone never answers', async () => {
  // The fake clock has to be in place before the call, so that the time limit runs on it. When the
  // limit expires, the rejection is turned into false.
  jest.useFakeTimers();
  phone.answer('DeviceModule', 'isRequiredBiometricAvailable', new Promise(() => undefined));
  const answer = DeviceInfoManager.isBiometricAvailable();
  await jest.advanceTimersByTimeAsync(5000);
  expect(await answer).toBe(false);
  jest.useRealTimers();
});

test('a view follows airplane mode until it is unmounted', async () => {
  const { result, unmount } = await renderHook(useAirplaneModeStatus);
  expect(result.current).toBe(false);
  await act(async () => phone.modules.Connectivity.change({ isAirplaneModeOn: true }));
  expect(result.current).toBe(true);
  await unmount();
  // A count of zero shows that unmounting also told the phone to stop listening.
  expect(phone.modules.DeviceModule.state.airplaneModeListeners).toBe(0);
});

test('an iPhone is not asked for SIM cards or buttons', async () => {
  // The modules are required inside the callback so that they load as the iOS variant. The phone
  // comes from the same load, so it records the calls of these modules.
  const ios = loadAs('ios', () => ({
    ...(require('./simCards') as typeof import('./simCards')),
    ...(require('./DeviceInfoManager') as typeof import('./DeviceInfoManager')),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
  }));
  expect(await ios.SimBindingUtil.fetchSimCards()).toEqual([]);
  expect(await ios.hasHardwareButtons()).toBe(false);
  expect(ios.phone.calls('DeviceModule')).toEqual([]);
});
