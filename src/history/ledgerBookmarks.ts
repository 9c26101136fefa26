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
 * nothing where it doesn't extend the ledger.
 */
export function nextBookmarks(
  kind: LedgerAnswerKind,
  { oldTransactionsSyncTime: oldest, newTransactionsSyncTime: newest }: TxnLedgerSyncConfig,
  first: number | undefined,
  last: number | undefined,
): TxnLedgerSyncConfig | undefined {
  switch (kind) {
    case 'OLD_DATA_SYNC_RESPONSE':
      return { oldTransactionsSyncTime: last || oldest, newTransactionsSyncTime: newest || first };
    case 'NEW_DATA_SYNC_RESPONSE':
      return { oldTransactionsSyncTime: oldest || first, newTransactionsSyncTime: last || newest };
    case 'RECONCILIATION_DATA_SYNC_RESPONSE':
      return undefined;
  }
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
