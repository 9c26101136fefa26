import { useLayoutEffect, useState, useSyncExternalStore, type PropsWithChildren } from 'react';
import { useRemoteConfig } from '@/platform/remoteConfig/useRemoteConfig';
import { createNetworkQualityMonitor } from './networkQualityMonitor';
import { readNetworkSettings } from './NetworkSettings';
import { NetworkStateContext } from './useNetworkState';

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
