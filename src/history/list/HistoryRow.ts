import type { Transaction } from '@/db/tables';

/** The little of a stored payment that lists of them show. */
export interface HistoryRow extends Pick<
  Transaction,
  | 'id'
  | 'amount'
  | 'status'
  | 'entryType'
  | 'rewardsCashback'
  | 'payeeName'
  | 'payerName'
  | 'epochTimestamp'
  | 'transactionType'
  | 'paymentSource'
> {
  // Of its `metadata`, as far as they are what they should be.
  upiRequestId?: string;
  purposeCode?: string;
  rewardsCashbackString?: string;
  rewardsCashbackPercent?: boolean;
}
