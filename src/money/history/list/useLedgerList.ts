import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { createLedgerList } from './ledgerList';

/**
 * The ledger for one screen, up to date while that is in front. A new `dataId` brings the list back to
 * its first page.
 */
export function useLedgerList(source?: string, dataId?: string) {
  const [list] = useState(() => {
    const created = createLedgerList(source);
    // The table answers while the screen is drawn.
    created.readOn();
    return created;
  });
  const view = useSyncExternalStore(list.subscribe, list.getView);
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();

  useEffect(() => (isInFront ? list.follow(isOnline) : undefined), [list, isInFront, isOnline]);

  const lastDataId = useRef<string>(undefined);
  useEffect(() => {
    if (isInFront && dataId) {
      if (lastDataId.current && lastDataId.current !== dataId) {
        list.reload();
      }
      lastDataId.current = dataId;
    }
  }, [list, isInFront, dataId]);

  return { list, view };
}
