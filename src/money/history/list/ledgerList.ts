import { eq, sql } from 'drizzle-orm';
import { PaymentSource } from '@/db/columns';
import { Transaction } from '@/db/tables';
import { listOf } from '@/platform/json';
import { fetchTxnLedgerUpdateConfig as settings } from '@/platform/remoteConfig/getters';
import type { LedgerAnswer } from '../sync/askForPayments';
import { followServer, repeat } from '../sync/followServer';
import { reportList, reportListFailure } from '../sync/ledgerEvents';
import type { SyncState } from '../sync/syncState';
import {
  isOlderWanted,
  viewOf,
  type FoundPayments,
  type LedgerView,
  type LowestInView,
} from './ledgerRules';
import { reportRead } from './reportRead';
import { createStoredPayments, ROWS_AHEAD, type StoredPayments } from './storedPayments';

export type { LedgerView } from './ledgerRules';

/** All payments of the user as one list: first the stored ones, then those that the server has. */
export interface LedgerList extends Pick<StoredPayments, 'subscribe' | 'readMore' | 'put'> {
  getView: () => LedgerView;
  /**
   * Keeps the list up to date until the returned function is called. Call this when the screen
   * comes to the front. If the phone is offline, the list only reads the table.
   */
  follow: (isOnline: boolean) => () => void;
  /**
   * Tells the list what is in view, either of its own rows or of the results of a search. Older
   * payments are fetched while the end is in view.
   */
  setInView: (lowest: LowestInView, found?: FoundPayments) => void;
  /** Starts again with the first page. */
  reload: () => void;
}

/** With the source "BILLS", the list contains only recharges. */
export function createLedgerList(source?: string): LedgerList {
  const stored = createStoredPayments({
    condition: source === PaymentSource.BILLS ? isBill : undefined,
    pageSize: settings().dbPaginationLimit + 1,
    onRead: (rows, why) => reportRead(rows, why, view, source),
    onFailure: (error) => {
      const isFirst = view.rows.length === 0;
      const eventName = isFirst ? 'INITAL_LIST_FETCH_FAILURE' : 'OLD_LIST_FETCH_FAILURE';
      reportListFailure(eventName, error, { source });
    },
  });
  const listeners = new Set<() => void>();
  let synced: SyncState = { from: undefined, end: 'UNKNOWN', hasAnswered: false, isStuck: true };
  let lowest: LowestInView;
  let found: FoundPayments | undefined;
  let view = viewOf(stored.getView(), synced, source);
  /** Loads the payments that the current view needs. Does nothing while nobody follows the list. */
  let loadWanted = () => {};
  stored.subscribe(update);

  function update(): void {
    const next = viewOf(stored.getView(), synced, source, found);
    const fields = Object.keys(next) as (keyof LedgerView)[];
    if (fields.some((field) => next[field] !== view[field])) {
      view = next;
      listeners.forEach((listener) => listener());
    }
    loadWanted();
  }

  function updateSync(changes: Partial<SyncState>, answer?: LedgerAnswer): void {
    const wasEmpty = view.isEmpty;
    synced = { ...synced, ...changes };
    update();
    if (answer && view.isEmpty && !wasEmpty) {
      reportList('LIST_EMPTY_STATE', {
        currentTxnLength: 0,
        backendResponseLength: listOf(answer.txnDetailsData).length,
        hasMoreState: answer.hasMoreData,
      });
    }
  }

  function follow(isOnline: boolean): () => void {
    const server = isOnline
      ? followServer({
          source,
          isOlderWanted: () => isOlderWanted(view, lowest, synced, found),
          onSyncChange: updateSync,
        })
      : undefined;
    loadWanted = () => {
      const isEndInView = lowest === 'END' && !found;
      if (view.hasMoreStored && (isEndInView || view.rows.length === 0)) {
        stored.readMore(view.rows.length === 0 ? undefined : ROWS_AHEAD);
      }
      void server?.askForOlder();
    };
    updateSync({ isStuck: !isOnline });
    const ends = [
      stored.follow(),
      // This also retries reads that have failed.
      repeat(
        () => loadWanted(),
        () => settings().pollingIntervalMillis,
      ),
    ];
    return () => {
      loadWanted = () => {};
      ends.forEach((end) => end());
      server?.stop();
    };
  }

  return {
    getView: () => view,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    readMore: stored.readMore,
    put: stored.put,
    follow,
    setInView: (next, nextFound) => {
      if (next === 'END' && lowest !== 'END' && !nextFound) {
        reportList('END_REACH_TRIGGERED', {
          isLoadingState: view.hasMoreStored,
          dataEndState: !view.hasMoreAtServer,
          transactionsLength: view.rows.length,
          source,
        });
      }
      lowest = next;
      found = nextFound;
      update();
    },
    reload: () => {
      reportList('TXN_REFRESH', { currentTxnLength: view.rows.length, source });
      stored.reload();
      // The server may have got older payments since. An empty list needs no such reset, because
      // the regular requests find its first payment.
      updateSync({ end: view.isEmpty ? synced.end : 'UNKNOWN' });
    },
  };
}

/**
 * Selects the recharges by their own index first. They are few, so each page would otherwise have
 * to read through many other payments.
 */
const isBill = sql`rowid IN (SELECT rowid FROM ${Transaction} WHERE ${eq(Transaction.paymentSource, PaymentSource.BILLS)})`;
