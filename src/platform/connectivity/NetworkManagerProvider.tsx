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

/** Judges for the views below it how good the network is for payments. */
export function NetworkManagerProvider({ children }: PropsWithChildren) {
  const settings = readNetworkSettings(useRemoteConfig());
  const [monitor] = useState(createNetworkQualityMonitor);
  // Before the effects of the children, which ask for tests.
  useLayoutEffect(() => monitor.applySettings(settings), [monitor, settings]);
  const quality = useSyncExternalStore(monitor.start, monitor.current);
  const { checkIsNetworkSlow } = monitor;

  return (
    <NetworkStateContext value={{ ...quality, checkIsNetworkSlow }}>{children}</NetworkStateContext>
  );
}

export interface NetworkManagerState extends NetworkQuality {
  /** Asks for a speed test; its outcome shows in `isNetworkSlow`. */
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
