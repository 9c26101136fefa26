import { useEffect, useSyncExternalStore } from 'react';
import { unawaited } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { isRefetching, loadAccounts, whenRefetchingChanges } from './payerAccounts';

/**
 * Loads the user's accounts into the state and keeps them current while a payment screen is open.
 */
export function useFetchBankDetails(): {
  /** True while all accounts are fetched, and not only those that are stale. */
  isLoading: boolean;
  /** Loads the accounts again. If `isForced` is true, all of them come from the server. */
  fetchData: (isForced?: boolean) => void;
} {
  const isLoading = useSyncExternalStore(whenRefetchingChanges, isRefetching);
  const isOnline = useInternetConnectionStatus();
  // A new phone that was offline gets its accounts as soon as it is connected.
  useEffect(() => fetchData(), [isOnline]);
  return { isLoading, fetchData };
}

const fetchData = (isForced?: boolean) => unawaited(() => loadAccounts(isForced));
