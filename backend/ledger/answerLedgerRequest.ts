import type { DataSyncRequest } from '@/network/wire/dataSync';
import type { Ledger, Payment } from './createLedger.ts';

interface LedgerPage {
  txnDetailsData: Payment[];
  /** Whether there are more payments in the requested direction. */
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
    const start = countFrom(payments, toTimestampMilli);
    const end = endOfMoment(payments, start + limit);
    return { txnDetailsData: payments.slice(start, end), hasMoreData: end < payments.length };
  }
  if (fromTimestampMilli === undefined) {
    // A new phone starts with the latest payments, not with the user's first ones.
    const newest = payments.slice(0, endOfMoment(payments, limit));
    return { txnDetailsData: newest.reverse(), hasMoreData: false };
  }
  const end = countFrom(payments, fromTimestampMilli + 1);
  const start = startOfMoment(payments, Math.max(end - limit, 0));
  return { txnDetailsData: payments.slice(start, end).reverse(), hasMoreData: start > 0 };
}

/**
 * Counts the payments of that time or later. It is a binary search, since a ledger can be very
 * long.
 */
function countFrom(payments: readonly Payment[], time: number): number {
  let [low, high] = [0, payments.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (payments[middle]!.epochTimestamp >= time) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  return low;
}

// A phone continues from the time of a page's last payment. It would miss other payments of the
// same time, so the page contains all of them.

function endOfMoment(payments: readonly Payment[], end: number): number {
  const last = payments[end - 1];
  return last && payments[end]?.epochTimestamp === last.epochTimestamp
    ? endOfMoment(payments, end + 1)
    : Math.min(end, payments.length);
}

function startOfMoment(payments: readonly Payment[], start: number): number {
  const first = payments[start];
  return first && payments[start - 1]?.epochTimestamp === first.epochTimestamp
    ? startOfMoment(payments, start - 1)
    : start;
}
