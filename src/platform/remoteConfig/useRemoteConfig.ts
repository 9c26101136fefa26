import { createContext, useContext } from 'react';
import type { RemoteValues } from './remoteValue';

interface RemoteConfig {
  /** None until the built-in settings are registered. */
  config: RemoteValues | null;
}

export const RemoteConfigContext = createContext<RemoteConfig | undefined>(undefined);

export function useRemoteConfig(): RemoteValues | null {
  const context = useContext(RemoteConfigContext);
  if (!context) {
    throw new Error('useRemoteConfig must be used within a FirebaseRemoteConfigProvider');
  }
  return context.config;
}
