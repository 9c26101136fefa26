import { useEffect } from 'react';
import { useInternetConnectionStatus } from '@/platform/connectivity/useInternetConnectionStatus';
import { askForUserState } from '../askForUserState';

/**
 * Where the app was started offline, asks for the state of the user each time the phone is online
 * again. The answer leads on to the landing page.
 */
export function useAppEntryRetry(isAppEntry: boolean): void {
  const isOnline = useInternetConnectionStatus();
  useEffect(() => {
    if (isAppEntry && isOnline) {
      void askForUserState();
    }
  }, [isAppEntry, isOnline]);
}
