import { useEffect } from 'react';

import { pathOf } from '@/navigation/pathOf';
import { TimeTracker, TrackerEventNames } from '@/platform/analytics/TimeTracker';

/** Ends the timing of a payment when the page of its outcome shows, or fails to. */
export function useTransactionTiming(url: string, isLoading: boolean, hasFailed: boolean): void {
  useEffect(() => {
    const checkpoint = isLoading ? undefined : transactionCheckpoint(url, hasFailed);
    if (checkpoint) {
      const tracker = TimeTracker.getInstance();
      tracker.addCheckpoint(TrackerEventNames.TRANSACTION, checkpoint);
      tracker.addParams(TrackerEventNames.TRANSACTION, { detailsPageType: pathOf(url) });
      tracker.sendEvent(TrackerEventNames.TRANSACTION);
    }
  }, [url, isLoading, hasFailed]);
}

const outcomePaths = ['/txn/details_v2', '/txn/details_v3', '/txn/details_v3/bills'];

/** None for a page that no payment leads to. */
export function transactionCheckpoint(url: string, hasFailed: boolean): string | undefined {
  if (!outcomePaths.includes(pathOf(url))) {
    return undefined;
  }
  if (hasFailed) {
    return 'txn_detail-pg_ld_error';
  }
  const query = new URLSearchParams(url.split('?')[1]);
  const followsPayment =
    query.get('sourceContext') === 'TRANSACTION' || query.get('paymentSource') === 'BILLS';
  return followsPayment ? 'txn_detail-pg_ld' : undefined;
}
