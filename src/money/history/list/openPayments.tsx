import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { txnStatus } from '@/db/columns';
import { database } from '@/db/database';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { followOpenPayments } from '../sync/followServer';
import { historyRowQuery, type HistoryRow } from './HistoryRow';

/** Whether the outcome of a payment is still open. */
export const isOpen = ({ status }: Pick<HistoryRow, 'status'>) =>
  status === txnStatus.pending || status === txnStatus.requested;

interface Props {
  id: string;
  status: HistoryRow['status'];
  onChange: (row: HistoryRow) => void;
}

/** Watches the stored record of an open payment while the screen is in front. Renders nothing. */
export function OpenPaymentWatcher({ id, status, onChange }: Props) {
  const isInFront = useIsFocused();
  const tell = useEffectEvent((record: HistoryRow | undefined) => {
    if (record && record.status !== status) {
      onChange(record);
    }
  });
  useEffect(
    () =>
      isInFront
        ? // A failed read needs no handling, because the next write starts another one.
          database.liveQuery(historyRowQuery(id), tell, () => undefined)
        : undefined,
    [id, isInFront],
  );
  return null;
}

/**
 * Regularly asks the server about open payments while the screen is in front. Renders nothing.
 * Screens with a `LedgerList` don't need it, because that list asks as well.
 */
export function OpenPaymentsPoller() {
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();
  useEffect(
    () => (isInFront && isOnline ? followOpenPayments(0) : undefined),
    [isInFront, isOnline],
  );
  return null;
}
