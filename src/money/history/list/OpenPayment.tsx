import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { txnStatus } from '@/db/columns';
import { database } from '@/db/database';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { followOpenPayments } from './followServer';
import { historyRowQuery, type HistoryRow } from './HistoryRow';

/** Whether the money may still move. */
export const isOpen = ({ status }: Pick<HistoryRow, 'status'>) =>
  status === txnStatus.pending || status === txnStatus.requested;

interface Props {
  id: string;
  status: HistoryRow['status'];
  onChange: (row: HistoryRow) => void;
}

/** Watches the record of a payment that isn't over, while its screen is in front. */
export function OpenPayment({ id, status, onChange }: Props) {
  const isInFront = useIsFocused();
  const tell = useEffectEvent((record: HistoryRow | undefined) => {
    if (record && record.status !== status) {
      onChange(record);
    }
  });
  useEffect(
    () =>
      isInFront
        ? // A read that fails is made again with the next write.
          database.liveQuery(historyRowQuery(id), tell, () => undefined)
        : undefined,
    [id, isInFront],
  );
  return null;
}

/**
 * Asks the server about open payments while its screen is in front. A ledger list does so by itself.
 */
export function OpenPaymentsAsked() {
  const isInFront = useIsFocused();
  const isOnline = useInternetConnectionStatus();
  useEffect(
    () => (isInFront && isOnline ? followOpenPayments(0) : undefined),
    [isInFront, isOnline],
  );
  return null;
}
