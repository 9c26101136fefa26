import type { DataSyncRequest, TxnDetailsItem } from '@/network/wire/dataSync';
import { createTurns, limitWait } from '@/platform/async';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
  type TxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';

/** The kind of transactions in an answer: older, newer or specific ones. Events contain it. */
export type LedgerAnswerKind =
  | 'OLD_DATA_SYNC_RESPONSE'
  | 'NEW_DATA_SYNC_RESPONSE'
  | 'RECONCILIATION_DATA_SYNC_RESPONSE';

/** The first request of a call decides the kind of its answer. */
export function kindOfAnswer(request: DataSyncRequest | undefined): LedgerAnswerKind {
  const isForMore = request?.type === 'KVUPI__TRANSACTION' && request.policy !== 'RECONCILIATION';
  const kind = isForMore && request.orderBy && kindByOrder[request.orderBy];
  return kind || 'RECONCILIATION_DATA_SYNC_RESPONSE';
}

const kindByOrder = {
  DESC: 'OLD_DATA_SYNC_RESPONSE',
  ASC: 'NEW_DATA_SYNC_RESPONSE',
} as const;

/** A span of time in epoch milliseconds, including both ends. */
interface TimeSpan {
  first: number;
  last: number;
}

/**
 * Returns the span of time for which the phone has every payment. It is unknown if one bookmark is
 * missing or the two are in the wrong order. That happens if the app was killed between writing
 * them.
 */
export function spanOfBookmarks(stored: TxnLedgerSyncConfig | undefined): TimeSpan | undefined {
  const first = stored?.oldTransactionsSyncTime;
  const last = stored?.newTransactionsSyncTime;
  return first && last && first <= last ? { first, last } : undefined;
}

/**
 * Returns the span of time that an answer covers, or undefined if none of its payments has a time.
 * The server sorts payments by time, so only the first and the last time count. A damaged time in
 * between can't stretch the span over payments that are missing.
 */
export function spanOfAnswer(items: readonly TxnDetailsItem[]): TimeSpan | undefined {
  const times = items
    .map(({ epochTimestamp }) => Number(epochTimestamp))
    .filter((time) => time > 0 && Number.isFinite(time));
  const ends = [times[0], times.at(-1)].filter((time) => time !== undefined);
  return ends.length > 0 ? { first: Math.min(...ends), last: Math.max(...ends) } : undefined;
}

/**
 * Returns the bookmarks after an answer, or undefined if the answer doesn't affect them. An answer
 * extends the synced span only if the two adjoin or overlap. If the ledger has been reset since the
 * request, a late answer may be far from the new span. The payments in the gap would never be
 * fetched.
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
  // A request without bounds returns the newest payments. The synced span restarts with them.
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

/** Changes run one after the other, because each one builds on the bookmarks that it reads. */
const inTurn = createTurns();

/** Replaces the stored bookmarks with the result of `next`, unless that is undefined. */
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

/** Clears the bookmarks, so that the ledger is fetched again, starting with the newest payments. */
export function resetLedgerBookmarks(): Promise<void> {
  return inTurn(() => store({ oldTransactionsSyncTime: null, newTransactionsSyncTime: null }));
}

function store(bookmarks: TxnLedgerSyncConfig): Promise<void> {
  return limitWait(updateTxnLedgerSyncConfig(JSON.stringify(bookmarks)));
}
