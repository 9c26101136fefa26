import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { EventManager } from '@/platform/analytics/EventManager';
import { NetworkStateContext } from '@/platform/connectivity/NetworkManagerProvider';
import { unknownQuality } from '@/platform/connectivity/networkQualityMonitor';
import { DeviceInfoSlice } from '@/platform/device/DeviceInfoSlice';
import { RemoteConfigContext } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import {
  dismissLottieLoader,
  triggerLottieLoader,
  UiContextSlice,
} from '@/platform/ui/UiContextSlice';
import { roomForTabs } from './LoaderView';
import { loaderKind, LottiePageLoader } from './LottiePageLoader';

// The stand-in for the phone's own driver ends every animation at once.
jest.mock('../animation/nativeDriver', () => ({ nativeDriver: false }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  ['the caller’s own', 'pagination-loader', { source: 'loader' }, 'pagination-loader'],
  ['the raised one', undefined, { source: 'SIMBinding', isEntryLoader: true }, 'SIMBinding'],
  ['the page loader while an entry waits', undefined, { isEntryLoader: true }, 'loader'],
  ['none for a record that names none', undefined, { displayBottomTab: true }, undefined],
  ['none while none is raised', undefined, undefined, undefined],
] as const)('the kind is %s', (_, type, raised, kind) => {
  expect(loaderKind(type, raised)).toBe(kind);
});

test('the loader leaves the bottom tabs free, and while offline the strip below them', () => {
  expect([roomForTabs(66, true), roomForTabs(66, false)]).toEqual([66, 92]);
});

const weakNetwork = {
  ...unknownQuality,
  isConnected: true,
  isWeakConnection: true,
  checkIsNetworkSlow: () => undefined,
};

test('the texts of the SIM binding fade when a page loads after it', async () => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent').mockImplementation();
  const store = configureStore({
    reducer: combineReducers({
      UiContext: UiContextSlice.reducer,
      Device: DeviceInfoSlice.reducer,
    }),
  });
  await render(
    <Provider store={store}>
      <RemoteConfigContext value={{ config: null }}>
        <NetworkStateContext value={weakNetwork}>
          <LottiePageLoader />
        </NetworkStateContext>
      </RemoteConfigContext>
    </Provider>,
  );
  const texts = () => screen.queryAllByText('Verifying mobile number...', { hidden: true });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

  expect(screen.toJSON()).toBeNull();
  await act(() => store.dispatch(triggerLottieLoader({ source: 'SIMBinding' })));
  await act(() => store.dispatch(triggerLottieLoader({ source: 'loader' })));
  await pass(250);
  expect(texts()).toHaveLength(1);
  await pass(100);
  expect(texts()).toHaveLength(0);
  expect(report).toHaveBeenCalledTimes(1);

  await act(() => store.dispatch(dismissLottieLoader()));
  expect(screen.toJSON()).toBeNull();
});
