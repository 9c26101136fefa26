import { useEffect, useSyncExternalStore } from 'react';
import { unawaited } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { isRepairing, loadAccounts, whenRepairChanges } from './payerAccounts';

/** Loads the user's accounts into the state and keeps them current while a payment screen is open. */
export function useFetchBankDetails(): {
  /** All accounts are being fetched anew: they didn't fit together, or somebody has asked for it. */
  isLoading: boolean;
  /** Loads again; forced, from the server. */
  fetchData: (isForced?: boolean) => void;
} {
  const isLoading = useSyncExternalStore(whenRepairChanges, isRepairing);
  const isOnline = useInternetConnectionStatus();
  // Without a connection a new phone has no accounts to offer: they come with it.
  useEffect(() => fetchData(), [isOnline]);
  return { isLoading, fetchData };
}

const fetchData = (isForced?: boolean) => unawaited(() => loadAccounts(isForced));
