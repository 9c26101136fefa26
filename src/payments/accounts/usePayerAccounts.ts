import { useEffect, useSyncExternalStore } from 'react';
import { unawaited } from '@/platform/async';
import { isRepairing, loadAccounts, whenRepairChanges } from './payerAccounts';

/** Loads the user's accounts into the state and keeps them current while a payment screen is open. */
export function useFetchBankDetails(isNewFlow = true): {
  /** Accounts whose halves don't fit together are fetched anew. */
  isLoading: boolean;
  /** Loads again; forced, from the server. */
  fetchData: (isForced?: boolean) => void;
} {
  const isLoading = useSyncExternalStore(whenRepairChanges, isRepairing);
  const fetchData = (isForced?: boolean) => {
    if (isNewFlow) {
      unawaited(() => loadAccounts(isForced));
    }
  };
  useEffect(() => {
    if (isNewFlow) {
      unawaited(loadAccounts);
    }
  }, [isNewFlow]);

  return { isLoading: isNewFlow && isLoading, fetchData };
}
