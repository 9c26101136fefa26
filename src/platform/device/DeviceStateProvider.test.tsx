/*
 * Checks both ends of the device state: the user agent thunk writes to the store, and the provider
 * passes window size and connectivity to the views.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Dimensions } from 'react-native';
import { Provider } from 'react-redux';
import { phone } from '@/native/simulated/phone';
import { useDeviceContext } from '@/platform/system/windowSize';
import { DeviceInfoSlice, fetchDeviceInfo, useInternetConnectionStatus } from './DeviceInfoSlice';
import { DeviceStateProvider } from './DeviceStateProvider';

/**
 * Both tests share this store. The first changes only the user agent, so the second still starts
 * with the phone counted as online.
 */
const store = configureStore({ reducer: { Device: DeviceInfoSlice.reducer } });

test('fetchDeviceInfo stores the user agent', async () => {
  await store.dispatch(fetchDeviceInfo());
  expect(store.getState().Device.riloUA).toContain('Simulated Phone');
  // The array must match in length too, so exactly one event may have been reported.
  expect(phone.events).toMatchObject([{ service: 'NewRelicAgent', name: 'DEVICE_INFO' }]);
});

test('the views learn the window size and whether the phone is online', async () => {
  const { result } = await renderHook(
    () => ({ isOnline: useInternetConnectionStatus(), window: useDeviceContext() }),
    {
      wrapper: ({ children }: PropsWithChildren) => (
        <Provider store={store}>
          <DeviceStateProvider>{children}</DeviceStateProvider>
        </Provider>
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
  // A connection state of null counts as offline, and the context carries width and height without
  // the scales.
  expect(result.current).toEqual({ isOnline: false, window: { width: 812, height: 375 } });
});
