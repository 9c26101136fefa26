import { eq } from 'drizzle-orm';
import type { DatabaseQuery } from '@/db/database';
import { Transaction } from '@/db/tables';
import { textOf } from '@/platform/json';

/** The part of a stored payment that is shown in lists. */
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
> {
  // These fields come from `metadata`. Values of the wrong type are left out.
  paymentSource?: string;
  upiRequestId?: string;
  purposeCode?: string;
  rewardsCashbackString?: string;
  rewardsCashbackPercent?: boolean;
}

/** The columns for a query that reads rows: `db.select(historyColumns).from(Transaction)`. */
export const historyColumns = {
  id: Transaction.id,
  amount: Transaction.amount,
  status: Transaction.status,
  entryType: Transaction.entryType,
  rewardsCashback: Transaction.rewardsCashback,
  payeeName: Transaction.payeeName,
  payerName: Transaction.payerName,
  epochTimestamp: Transaction.epochTimestamp,
  transactionType: Transaction.transactionType,
  metadata: Transaction.metadata,
};

type StoredRow = Pick<typeof Transaction.$inferSelect, keyof typeof historyColumns>;

export function toHistoryRow({ metadata, ...columns }: StoredRow): HistoryRow {
  return {
    ...columns,
    paymentSource: textOf(metadata?.paymentSource) || undefined,
    upiRequestId: textOf(metadata?.upiRequestId) || undefined,
    purposeCode: textOf(metadata?.purposeCode) || undefined,
    rewardsCashbackString: textOf(metadata?.rewardsCashbackString) || undefined,
    rewardsCashbackPercent: Boolean(metadata?.rewardsCashbackPercent),
  };
}

/** Reads the row of one payment. The result is undefined if the payment isn't stored. */
export const historyRowQuery =
  (id: string): DatabaseQuery<HistoryRow | undefined> =>
  async (db) => {
    const [record] = await db
      .select(historyColumns)
      .from(Transaction)
      .where(eq(Transaction.id, id));
    return record && toHistoryRow(record);
  };
