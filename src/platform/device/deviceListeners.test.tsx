/*
 * Runs the hooks that follow the phone, for SIM cards, airplane mode, connectivity and window
 * size, with a real store and a simulated phone. Tests raise native events inside act, so that
 * React has applied the updates before the results are read.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Dimensions } from 'react-native';
import { Provider } from 'react-redux';
import { phone } from '@/native/simulated/phone';
import { useDeviceContext } from '@/platform/system/windowSize';
import { useAirplaneModeStatus } from './DeviceInfoManager';
import { useInternetConnectionStatus, DeviceInfoSlice, fetchDeviceInfo } from './DeviceInfoSlice';
import { DeviceStateProvider } from './DeviceStateProvider';
import { useSIMStateDetector } from './simCards';

/**
 * Each test gets its own store, so SIM cards stored by one cannot satisfy another.
 */
function createStore() {
  const store = configureStore({ reducer: { Device: DeviceInfoSlice.reducer } });
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>{children}</Provider>
  );
  // Reads the store anew at each call, and gives undefined while no SIM data is stored.
  const sims = () => store.getState().Device.simCardData?.SIMSlotInfo.map(({ name }) => name);
  return { store, wrapper, sims };
}

beforeEach(() => phone.reset());

const airtel = { name: 'Airtel', number: '1', simSlotIndex: 0, ssid: 1 };
/**
 * Slot index 1 is the second slot, which matters when this card is the only one.
 */
const jio = { name: 'Jio', number: '2', simSlotIndex: 1, ssid: 2 };
const raiseSim = (state: string) =>
  act(async () => phone.raise('DeviceModule', 'onSimCardChange', state));

test('the launch stores the user agent', async () => {
  const { store } = createStore();
  await store.dispatch(fetchDeviceInfo());
  expect(store.getState().Device.riloUA).toContain('Simulated Phone');
  expect(phone.events).toMatchObject([{ service: 'NewRelicAgent', name: 'DEVICE_INFO' }]);
});

test('SIM cards are followed as they leave and come back', async () => {
  const { wrapper, store, sims } = createStore();
  const { result } = await renderHook(useSIMStateDetector, { wrapper });
  const change = (cards: (typeof airtel)[]) =>
    act(async () => phone.modules.DeviceModule.change({ sims: cards }));

  await change([airtel]);
  expect([result.current, sims()]).toEqual([true, ['AIRTEL']]);
  await change([]);
  expect(result.current).toBe(false);
  // Having no cards is stored as an empty record, not as undefined. The numbers count as unique
  // only for exactly two cards, so the flag is false here.
  expect(store.getState().Device.simCardData).toEqual({
    SIMSlotInfo: [],
    arePhoneNumbersUnique: false,
    onlySIMExistsInSecondSlot: false,
  });
  // A state text that the app does not know must not make the SIM card count as present.
  await raiseSim('SOMETHING_ELSE');
  expect(result.current).toBe(false);
  await change([airtel, jio]);
  expect([result.current, sims()]).toEqual([true, ['AIRTEL', 'JIO']]);
});

test('a slow reading of the SIM cards does not undo a newer one', async () => {
  const { wrapper, sims } = createStore();
  const { result, unmount } = await renderHook(useSIMStateDetector, { wrapper });
  // Answers are used in the order they are queued: the reading for ABSENT hangs on this promise,
  // while the one for READY gets the Jio card at once. The late empty list then arrives last and
  // would wipe out the Jio card if readings were stored in order of arrival.
  const slow = Promise.withResolvers<string>();
  phone.answer('DeviceModule', 'getSimSlotInfo', slow.promise);
  phone.answer('DeviceModule', 'getSimSlotInfo', JSON.stringify([jio]));
  await raiseSim('ABSENT');
  await raiseSim('READY');
  await act(async () => slow.resolve('[]'));
  // Jio is alone in the second slot, so the placeholder for the first slot precedes it.
  expect([result.current, sims()]).toEqual([true, ['DummySIM', 'JIO']]);

  await unmount();
  await raiseSim('ABSENT');
  // Three readings are expected in total, so the event raised after unmounting must not start
  // another.
  expect(phone.calls('DeviceModule', 'getSimSlotInfo')).toHaveLength(3);
});

test('airplane mode is followed while the view is there', async () => {
  const { result, unmount } = await renderHook(useAirplaneModeStatus);
  expect(result.current).toBe(false);
  await act(async () => phone.modules.Connectivity.change({ isAirplaneModeOn: true }));
  expect(result.current).toBe(true);
  await unmount();
  expect(phone.modules.DeviceModule.state.airplaneModeListeners).toBe(0);
});

test('the views learn the window size and whether the phone is online', async () => {
  // The wrapper is renamed because JSX takes a lower-case tag for a built-in element, not a
  // component.
  const { wrapper: Store } = createStore();
  const { result } = await renderHook(
    () => ({ isOnline: useInternetConnectionStatus(), window: useDeviceContext() }),
    {
      wrapper: ({ children }: PropsWithChildren) => (
        <Store>
          <DeviceStateProvider>{children}</DeviceStateProvider>
        </Store>
      ),
    },
  );
  expect(result.current.isOnline).toBe(true);
  const window = { width: 812, height: 375, scale: 3, fontScale: 1 };
  await act(async () => {
    Dimensions.set({ window, screen: window });
    phone.raise('Connectivity', 'connectivity', {
      isConnected: null,
      type: 'unknown',
      details: null,
    });
  });
  // The store starts as online, so false here can only come from the record whose connection state
  // is null.
  expect(result.current).toEqual({ isOnline: false, window: { width: 812, height: 375 } });
});
