import { act, renderHook } from '@testing-library/react-native';
import type { AppStateName } from '@/native/contracts/appState';
import { phone } from '@/native/simulated/phone';
import { setIsBiometricRunning } from '@/platform/device/biometric';
import { useAppState } from './useAppState';

beforeEach(() => phone.reset());

const goTo = (place: AppStateName) =>
  act(async () => phone.modules.AppStateMonitor.change({ place }));

test('the app loses its focus when the user leaves it, and regains it afterwards', async () => {
  const { result } = await renderHook(useAppState);
  expect(result.current).toMatchObject({ isAppFocused: true, isAppBackground: false });
  await goTo('inactive');
  expect(result.current).toMatchObject({ isAppFocused: false, isAppBackground: true });
  await goTo('background');
  expect(result.current.isAppBackground).toBe(true);
  expect(result.current.appStateRef.current).toBe('background');
  await goTo('active');
  expect(result.current).toMatchObject({ isAppFocused: true, isAppBackground: false });
});

test('a view that is mounted in the background does not see the app in front', async () => {
  await goTo('background');
  const { result } = await renderHook(useAppState);
  expect(result.current.isAppFocused).toBe(false);
  await goTo('active');
  expect(result.current.isAppFocused).toBe(true);
});

test('the biometric prompt does not count as leaving the app', async () => {
  const { result } = await renderHook(useAppState);
  setIsBiometricRunning(true);
  await goTo('inactive');
  expect(result.current.isAppFocused).toBe(true);
  expect(result.current.appStateRef.current).toBe('active');
  await goTo('active');
  setIsBiometricRunning(false);
  await goTo('background');
  expect(result.current.isAppFocused).toBe(false);
});
