/*
 * Hands the network's quality and the request for speed tests down through a React context.
 */
import { createContext, useContext } from 'react';
import type { NetworkQuality } from './networkQualityRules';

export interface NetworkManagerState extends NetworkQuality {
  /** Asks for a speed test; its outcome shows in `isNetworkSlow`. */
  checkIsNetworkSlow: () => void;
}

/**
 * The default is undefined so that `useNetworkState` can tell a missing provider and throw.
 */
export const NetworkStateContext = createContext<NetworkManagerState | undefined>(undefined);

export function useNetworkState(): NetworkManagerState {
  const state = useContext(NetworkStateContext);
  if (!state) {
    throw new Error('useNetworkState must be used within a NetworkManagerProvider');
  }
  return state;
}
