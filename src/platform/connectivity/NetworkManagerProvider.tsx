import {
  createContext,
  useContext,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
  type PropsWithChildren,
} from 'react';
import { useRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import {
  createNetworkQualityMonitor,
  readNetworkSettings,
  type NetworkQuality,
} from './networkQualityMonitor';

/** Tells the views below it whether the network is good enough for payments. */
export function NetworkManagerProvider({ children }: PropsWithChildren) {
  const settings = readNetworkSettings(useRemoteConfig());
  const [monitor] = useState(createNetworkQualityMonitor);
  // A layout effect runs before the effects of the children, which may request speed tests.
  useLayoutEffect(() => monitor.applySettings(settings), [monitor, settings]);
  const quality = useSyncExternalStore(monitor.start, monitor.current);
  const { checkIsNetworkSlow } = monitor;

  return (
    <NetworkStateContext value={{ ...quality, checkIsNetworkSlow }}>{children}</NetworkStateContext>
  );
}

export interface NetworkManagerState extends NetworkQuality {
  /** Requests a speed test, whose result appears in `isNetworkSlow`. */
  checkIsNetworkSlow: () => void;
}

export const NetworkStateContext = createContext<NetworkManagerState | undefined>(undefined);

export function useNetworkState(): NetworkManagerState {
  const state = useContext(NetworkStateContext);
  if (!state) {
    throw new Error('useNetworkState must be used within a NetworkManagerProvider');
  }
  return state;
}
