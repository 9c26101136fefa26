import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { createLedgerList } from './ledgerList';

/**
 * Creates a list of payments for one screen, which is kept up to date while the screen is in front.
 * A new `dataId` makes the list start again with its first page.
 */
export function useLedgerList(source?: string, dataId?: string) {
  const [list] = useState(() => {
    const created = createLedgerList(source);
    // The table is read while the screen renders for the first time.
    created.readMore();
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

  return { list, view, isOnline };
}
