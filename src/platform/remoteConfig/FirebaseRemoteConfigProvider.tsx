/*
 * Loads the remote settings after mounting and shares them with the views below through a context.
 * The setter of the provider's state goes to the loader, so new values render the consumers again.
 * Until then the hooks give null or the built-in ledger settings.
 */
import { createContext, useContext, useEffect, useState, type PropsWithChildren } from 'react';
import { parseOr, withDefaults } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { DefaultTxnLedgerConfig, type TxnLedgerConfig } from './defaults';
import { loadRemoteConfig } from './loadRemoteConfig';
import type { RemoteValues } from './RemoteConfigSlice';

interface RemoteConfig {
  /** `null` until the built-in settings are registered. */
  config: RemoteValues | null;
}

/**
 * The undefined default marks a missing provider, which differs from a provider whose config is
 * still null.
 */
export const RemoteConfigContext = createContext<RemoteConfig | undefined>(undefined);

const IOS_START_DELAY = 100;

/** Loads the remote settings once per launch, after the app has been drawn for the first time. */
export function FirebaseRemoteConfigProvider({ children }: PropsWithChildren) {
  const [config, setConfig] = useState<RemoteValues | null>(null);

  useEffect(() => {
    const load = () => void loadRemoteConfig(setConfig);
    if (!isIOS) {
      load();
      return undefined;
    }
    const timer = setTimeout(load, IOS_START_DELAY);
    // Unmounting within the delay cancels the load.
    return () => clearTimeout(timer);
  }, []);

  return <RemoteConfigContext value={{ config }}>{children}</RemoteConfigContext>;
}

export function useRemoteConfig(): RemoteValues | null {
  const context = useContext(RemoteConfigContext);
  if (!context) {
    throw new Error('useRemoteConfig must be used within a FirebaseRemoteConfigProvider');
  }
  return context.config;
}

export function useTxnLedgerRemoteConfig(): TxnLedgerConfig {
  const config = useRemoteConfig();
  // A null config or an absent key gives undefined here, which leaves the defaults in force.
  const given = parseOr(config?.transaction_ledger_config?.asString(), undefined);
  return withDefaults(given, DefaultTxnLedgerConfig);
}
