import type { DataSyncRequest, TxnDetailsItem } from '@/network/wire/dataSync';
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

/** From one time to another, with both. */
interface TimeSpan {
  first: number;
  last: number;
}

/**
 * From when to when the phone has every payment. One bookmark alone or two that have crossed tell
 * nothing: the app was killed between them, or the phone's own sync has moved one.
 */
export function spanOfBookmarks(stored: TxnLedgerSyncConfig | undefined): TimeSpan | undefined {
  const first = stored?.oldTransactionsSyncTime;
  const last = stored?.newTransactionsSyncTime;
  return first && last && first <= last ? { first, last } : undefined;
}

/**
 * What an answer spans. It is in the server's order, so its ends tell that: where times are missing or
 * out of order in between, nothing is skipped. Nothing where none has a time.
 */
export function spanOfAnswer(items: readonly TxnDetailsItem[]): TimeSpan | undefined {
  const times = items
    .map(({ epochTimestamp }) => Number(epochTimestamp))
    .filter((time) => time > 0 && Number.isFinite(time));
  const ends = [times[0], times.at(-1)].filter((time) => time !== undefined);
  return ends.length > 0 ? { first: Math.min(...ends), last: Math.max(...ends) } : undefined;
}

/**
 * How far the ledger is synced after an answer; nothing where that doesn't extend it. It counts only
 * where it joins what is synced: a late one may lie apart, if the ledger has begun anew since, and
 * what is between the two would never be fetched.
 */
export function nextBookmarks(
  request: DataSyncRequest | undefined,
  stored: TxnLedgerSyncConfig,
  items: readonly TxnDetailsItem[],
): TxnLedgerSyncConfig | undefined {
  const synced = spanOfBookmarks(stored);
  const added = spanOfAnswer(items);
  if (!added || kindOfAnswer(request) === 'RECONCILIATION_DATA_SYNC_RESPONSE') {
    return undefined;
  }
  const { fromTimestampMilli: after, toTimestampMilli: before } = boundsOf(request);
  if (synced && (after ?? added.first) <= synced.last && (before ?? added.last) >= synced.first) {
    return {
      oldTransactionsSyncTime: Math.min(synced.first, added.first),
      newTransactionsSyncTime: Math.max(synced.last, added.last),
    };
  }
  // Without a bound the newest come, and the ledger goes on from them.
  const isNewest = !after && !before && !(synced && synced.last > added.last);
  return isNewest
    ? { oldTransactionsSyncTime: added.first, newTransactionsSyncTime: added.last }
    : undefined;
}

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
