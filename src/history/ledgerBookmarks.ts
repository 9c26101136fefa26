import type { DataSyncRequest } from '@/network/wire/dataSync';
import { createTurns, limitWait } from '@/platform/async';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
  type TxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';

/** What an answer brings, as events name it. */
export type LedgerAnswerKind =
  | 'OLD_DATA_SYNC_RESPONSE'
  | 'NEW_DATA_SYNC_RESPONSE'
  | 'RECONCILIATION_DATA_SYNC_RESPONSE';

/** The first request of a call speaks for all its answers. */
export function kindOfAnswer(request: DataSyncRequest | undefined): LedgerAnswerKind {
  const isForMore = request?.type === 'KVUPI__TRANSACTION' && request.policy !== 'RECONCILIATION';
  const kind = isForMore && request.orderBy && kindByOrder[request.orderBy];
  return kind || 'RECONCILIATION_DATA_SYNC_RESPONSE';
}

const kindByOrder = {
  DESC: 'OLD_DATA_SYNC_RESPONSE',
  ASC: 'NEW_DATA_SYNC_RESPONSE',
} as const;

/**
 * How far the ledger is synced after an answer whose first and last transaction are of these times;
 * nothing where it doesn't extend the ledger. A late answer may lie apart from what is synced, if that
 * has begun anew since: what is between the two would never be fetched.
 */
export function nextBookmarks(
  request: DataSyncRequest | undefined,
  { oldTransactionsSyncTime: oldest, newTransactionsSyncTime: newest }: TxnLedgerSyncConfig,
  first: number | undefined,
  last: number | undefined,
): TxnLedgerSyncConfig | undefined {
  const { fromTimestampMilli: after, toTimestampMilli: before } = boundsOf(request);
  switch (kindOfAnswer(request)) {
    case 'OLD_DATA_SYNC_RESPONSE': {
      const isApart = oldest ? isLater(oldest, before || first) : Boolean(before);
      return isApart
        ? undefined
        : { oldTransactionsSyncTime: last || oldest, newTransactionsSyncTime: newest || first };
    }
    case 'NEW_DATA_SYNC_RESPONSE': {
      const isApart = newest ? isLater(after || first, newest) : Boolean(after);
      if (isApart && after) {
        return undefined;
      }
      // Without a bound these are the newest, and the ledger goes on from them.
      return {
        oldTransactionsSyncTime: isApart ? first : oldest || first,
        newTransactionsSyncTime: last || newest,
      };
    }
    case 'RECONCILIATION_DATA_SYNC_RESPONSE':
      return undefined;
  }
}

const isLater = (time: number | undefined, other: number | undefined) =>
  time !== undefined && other !== undefined && time > other;

type Bounds = Pick<
  DataSyncRequest<'KVUPI__TRANSACTION'>,
  'fromTimestampMilli' | 'toTimestampMilli'
>;

function boundsOf(request: DataSyncRequest | undefined): Bounds {
  return request?.type === 'KVUPI__TRANSACTION' ? request : {};
}

/** Each change builds on the bookmarks that the one before it has left. */
const inTurn = createTurns();

/** Puts what `next` makes of the stored bookmarks in their place, if it gives any. */
export function changeBookmarks(
  next: (stored: TxnLedgerSyncConfig) => TxnLedgerSyncConfig | undefined,
): Promise<void> {
  return inTurn(async () => {
    const bookmarks = next((await limitWait(retrieveTxnLedgerSyncConfig())) ?? {});
    if (bookmarks) {
      await store(bookmarks);
    }
  });
}

/** The ledger is fetched from its beginning again. */
export function resetLedgerBookmarks(): Promise<void> {
  return inTurn(() => store({ oldTransactionsSyncTime: null, newTransactionsSyncTime: null }));
}

function store(bookmarks: TxnLedgerSyncConfig): Promise<void> {
  return limitWait(updateTxnLedgerSyncConfig(JSON.stringify(bookmarks)));
}
