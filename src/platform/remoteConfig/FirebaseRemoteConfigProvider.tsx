import { useEffect, useState, type PropsWithChildren } from 'react';
import { isIOS } from '@/platform/system/platform';
import { loadRemoteConfig } from './loadRemoteConfig';
import type { RemoteValues } from './remoteValue';
import { RemoteConfigContext } from './useRemoteConfig';

const IOS_START_DELAY = 100;

/** Loads the remote settings behind the first drawing of the app, once per launch. */
export function FirebaseRemoteConfigProvider({ children }: PropsWithChildren) {
  const [config, setConfig] = useState<RemoteValues | null>(null);

  useEffect(() => {
    const load = () => void loadRemoteConfig(setConfig);
    if (!isIOS) {
      load();
      return undefined;
    }
    const timer = setTimeout(load, IOS_START_DELAY);
    return () => clearTimeout(timer);
  }, []);

  return <RemoteConfigContext value={{ config }}>{children}</RemoteConfigContext>;
}
