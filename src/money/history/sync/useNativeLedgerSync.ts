import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { errorText } from '@/platform/json';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { handleP2PContactFetch } from '../payeeLedger';
import { TransactionLedgerManager } from './TransactionLedgerManager';

/**
 * Starts the native sync of older payments whenever the screen comes to the front or the phone goes
 * online. With `canMatchContacts`, contacts are matched with the ledger first, if remote settings
 * allow it.
 */
export function useNativeLedgerSync(canMatchContacts = false): void {
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();
  const { limit, enableP2PLedger, triggerNativeDBSync } = useTxnLedgerRemoteConfig();
  const isMatching = canMatchContacts && enableP2PLedger;

  useEffect(() => {
    if (isInFront && isOnline) {
      unawaited(isMatching ? handleP2PContactFetch : () => fetchOlder(limit));
    }
    // A new value of `triggerNativeDBSync` in the remote settings starts another sync.
  }, [isInFront, isOnline, isMatching, limit, triggerNativeDBSync]);
}

async function fetchOlder(limit: number): Promise<void> {
  try {
    await TransactionLedgerManager.fetchOldTransactions(limit);
  } catch (error) {
    reportEvent('NATIVE_DB_TXN_FAILURE', EVENT_TYPE.NATIVE_DB_FAILURE, ['Vurorov', 'Relic'], {
      msg: error instanceof Error ? error.message : String(error),
      string: errorText(error),
    });
  }
}
