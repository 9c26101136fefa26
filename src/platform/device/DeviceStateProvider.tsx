/*
 * Window dimensions travel down through context, while connectivity records are dispatched to the
 * Device slice. It needs a Redux provider above it for the dispatch.
 */
import { useEffect, type PropsWithChildren } from 'react';
import { useWindowDimensions } from 'react-native';
import { useDispatch } from 'react-redux';
import { ConnectivityManager } from '@/platform/connectivity/ConnectivityManager';
import { DeviceStateContext } from '@/platform/system/windowSize';
import { updateInternetConnection } from './DeviceInfoSlice';

/** Tells the views below it the window's size, and the store whether the phone is online. */
export function DeviceStateProvider({ children }: PropsWithChildren) {
  const { width, height } = useWindowDimensions();
  const dispatch = useDispatch();

  useEffect(
    () =>
      ConnectivityManager.monitorNetwork(({ isConnected }) => {
        // Null means that the connection state is unknown, and it is stored as offline.
        dispatch(updateInternetConnection(isConnected ?? false));
      }),
    [dispatch],
  );

  return <DeviceStateContext value={{ width, height }}>{children}</DeviceStateContext>;
}
