import type { DataSyncRequest } from '@/network/wire/dataSync';
import type { Ledger, Payment } from './createLedger.ts';

interface LedgerPage {
  txnDetailsData: Payment[];
  /** There are further payments in the direction that was asked for. */
  hasMoreData: boolean;
}

export function answerLedgerRequest(
  ledger: Ledger,
  request: DataSyncRequest<'KVUPI__TRANSACTION'>,
): LedgerPage {
  const { policy, orderBy, limit, fromTimestampMilli, toTimestampMilli = Infinity } = request;
  if (policy === 'RECONCILIATION') {
    return { txnDetailsData: ledger.find(request.transactionIds ?? []), hasMoreData: false };
  }
  const payments = ledger.list();
  if (orderBy === 'DESC') {
    return firstPage(
      payments.filter(({ epochTimestamp }) => epochTimestamp < toTimestampMilli),
      limit,
    );
  }
  if (fromTimestampMilli === undefined) {
    // A new phone begins with the latest payments, not with the user's first ones.
    const newest = firstPage(payments, limit).txnDetailsData;
    return { txnDetailsData: newest.reverse(), hasMoreData: false };
  }
  return firstPage(
    payments.filter(({ epochTimestamp }) => epochTimestamp > fromTimestampMilli).reverse(),
    limit,
  );
}

/** Phones go on from the time of a page's last payment, so all payments of that moment are in it. */
function firstPage(payments: readonly Payment[], limit: number): LedgerPage {
  const end = payments.findIndex(
    ({ epochTimestamp }, index) =>
      index >= limit && epochTimestamp !== payments[index - 1]?.epochTimestamp,
  );
  const hasMoreData = end >= 0;
  return { txnDetailsData: payments.slice(0, hasMoreData ? end : undefined), hasMoreData };
}
