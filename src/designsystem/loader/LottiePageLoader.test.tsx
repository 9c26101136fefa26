/*
 * Checks how a loader's kind is chosen, how much room it leaves at the bottom, and how one loader
 * gives way to the next. The first two call plain functions. The last renders `LottiePageLoader`
 * with a real store, drives it by dispatching actions, and moves fake time forward to look at the
 * fade before and after its end.
 */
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

// The mock of the native driver would end every animation at once.
jest.mock('../animation/nativeDriver', () => ({ nativeDriver: false }));

// The fade lasts 300 ms, and fake timers let a test stop at a chosen moment within it.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// The rows go from the strongest choice to the weakest. The second sets both `source` and
// `isEntryLoader`, which shows that a named kind wins over the entry's page loader.
test.each([
  [
    'the kind that the caller asks for comes first',
    'pagination-loader',
    { source: 'loader' },
    'pagination-loader',
  ],
  [
    'the kind in the state is used if the caller asks for none',
    undefined,
    { source: 'SIMBinding', isEntryLoader: true },
    'SIMBinding',
  ],
  [
    'an entry that waits for its page shows the page loader',
    undefined,
    { isEntryLoader: true },
    'loader',
  ],
  ['a state that names no kind shows no loader', undefined, { displayBottomTab: true }, undefined],
  ['an empty state shows no loader', undefined, undefined, undefined],
] as const)('%s', (_, type, appLoader, kind) => {
  expect(loaderKind(type, appLoader)).toBe(kind);
});

test('the loader leaves room for the bottom tabs, and for the strip below them while offline', () => {
  // 26 is the height of the offline strip, so 66 becomes 92.
  expect([roomForTabs(66, true), roomForTabs(66, false)]).toEqual([66, 92]);
});

const weakNetwork = {
  ...unknownQuality,
  isConnected: true,
  isWeakConnection: true,
  checkIsNetworkSlow: () => undefined,
};

test('the texts of the SIM binding loader fade out when the page loader replaces it', async () => {
  // The empty mock keeps events from being sent and counts the calls for the check further down.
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
  // The fading copy is `aria-hidden`, so the query has to include hidden elements to find it.
  const texts = () => screen.queryAllByText('Verifying mobile number...', { hidden: true });
  const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

  expect(screen.toJSON()).toBeNull();
  // Each dispatch has its own `act`, so the SIM binding loader is on screen before the page loader
  // replaces it.
  await act(() => store.dispatch(triggerLottieLoader({ source: 'SIMBinding' })));
  await act(() => store.dispatch(triggerLottieLoader({ source: 'loader' })));
  // After 250 ms the fade is still running. The next 100 ms take it past 300, and the old texts
  // are removed.
  await pass(250);
  expect(texts()).toHaveLength(1);
  await pass(100);
  expect(texts()).toHaveLength(0);
  // Two loaders were shown by now, but just one event was reported.
  expect(report).toHaveBeenCalledTimes(1);

  // No time passes between the dismissal and the check, so the page loader has to go at once,
  // without a fade.
  await act(() => store.dispatch(dismissLottieLoader()));
  expect(screen.toJSON()).toBeNull();
});
