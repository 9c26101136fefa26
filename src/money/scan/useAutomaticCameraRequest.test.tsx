/*
 * Checks that the camera request is made once on either system, and that a biometric check comes
 * before it only on iOS with biometrics turned on. Each row loads the app's modules for its
 * system, signs the user in and renders the hook without the permission.
 */
import { renderHook } from '@testing-library/react-native';
import { loadAs } from '@/testing/phoneVariants';

test.each([
  ['ios', true, 1],
  // Here the app has asked for its own PIN.
  ['ios', false, 0],
  ['android', true, 0],
] as const)(
  'on %s (unlocked by biometrics: %s), %i biometric checks come before the camera request',
  async (system, isGuarded, faces) => {
    // The hook, the store and `Provider` have to come from the same load, or the hook would look
    // for its store in another React context.
    const { hook, phone, store, Provider, ...actions } = loadAs(system, () => ({
      hook: (require('./useAutomaticCameraRequest') as typeof import('./useAutomaticCameraRequest'))
        .useAutomaticCameraRequest,
      ...(require('@/app/store') as typeof import('@/app/store')),
      ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
      ...(require('@/platform/device/DeviceInfoSlice') as typeof import('@/platform/device/DeviceInfoSlice')),
      ...(require('@/session/AuthSlice') as typeof import('@/session/AuthSlice')),
      ...(require('react-redux') as typeof import('react-redux')),
    }));
    store.dispatch(actions.updateBiometrics(isGuarded));
    store.dispatch(actions.setAuthenticationState('AUTHENTICATED'));
    const wrapper = ({ children }: { children: React.ReactNode }) => (
      <Provider store={store}>{children}</Provider>
    );
    const request = jest.fn();
    await renderHook(() => hook({ hasPermission: false, isStatusRead: true, request }), {
      wrapper,
    });
    // The request follows in a promise, even when no check is needed, so the test lets pending
    // promises finish first.
    await new Promise(setImmediate);
    expect(request).toHaveBeenCalledTimes(1);
    expect(phone.calls('DeviceModule', 'authenticateWithBiometric')).toHaveLength(faces);
  },
);
