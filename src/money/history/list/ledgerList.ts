import { eq, sql } from 'drizzle-orm';
import { PaymentSource } from '@/db/columns';
import { Transaction } from '@/db/tables';
import { listOf } from '@/platform/json';
import { fetchTxnLedgerUpdateConfig as settings } from '@/platform/remoteConfig/getters';
import type { LedgerAnswer } from './askForPayments';
import { followServer, repeat } from './followServer';
import { reportList, reportListFailure, reportRead } from './ledgerEvents';
import {
  isOlderWanted,
  viewOf,
  type FoundPayments,
  type LedgerView,
  type Lowest,
  type SyncState,
} from './ledgerRules';
import { createStoredPayments, ROWS_AHEAD, type StoredPayments } from './storedPayments';

export type { LedgerView } from './ledgerRules';

/** The user's payments as one list: what is stored, and behind that what the server has. */
export interface LedgerList extends Pick<StoredPayments, 'subscribe' | 'readOn' | 'put'> {
  getView: () => LedgerView;
  /**
   * Keeps the list up to date while its screen is in front, until the returned function is called.
   * Offline only the table is read.
   */
  follow: (isOnline: boolean) => () => void;
  /**
   * Tells what is in view: of the list, or of what a search has found. While that is the end, older
   * payments are fetched.
   */
  lookAt: (lowest: Lowest, found?: FoundPayments) => void;
  /** Begins anew with the first page. */
  reload: () => void;
}

/** Of recharges alone with the source "BILLS". */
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
  let lowest: Lowest;
  let found: FoundPayments | undefined;
  let view = viewOf(stored.getView(), synced, source);
  /** Gets what the present view wants, while somebody follows the list. */
  let goOn = () => {};
  stored.subscribe(update);

  function update(): void {
    const next = viewOf(stored.getView(), synced, source, found);
    const fields = Object.keys(next) as (keyof LedgerView)[];
    if (fields.some((field) => next[field] !== view[field])) {
      view = next;
      listeners.forEach((listener) => listener());
    }
    goOn();
  }

  function learn(news: Partial<SyncState>, answer?: LedgerAnswer): void {
    const wasEmpty = view.isEmpty;
    synced = { ...synced, ...news };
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
          learn,
        })
      : undefined;
    goOn = () => {
      const isEndInView = lowest === 'END' && !found;
      if (view.hasMoreStored && (isEndInView || view.rows.length === 0)) {
        stored.readOn(view.rows.length === 0 ? undefined : ROWS_AHEAD);
      }
      void server?.askForOlder();
    };
    learn({ isStuck: !isOnline });
    const ends = [
      stored.follow(),
      // Also after a read that has failed.
      repeat(
        () => goOn(),
        () => settings().pollingIntervalMillis,
      ),
    ];
    return () => {
      goOn = () => {};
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
    readOn: stored.readOn,
    put: stored.put,
    follow,
    lookAt: (next, nextFound) => {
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
      // The server may have got older ones since. Whether there are any at all is asked for anyway.
      learn({ end: view.isEmpty ? synced.end : 'UNKNOWN' });
    },
  };
}

/** Found by their own index first: they are few, and each page would look through all others. */
const isBill = sql`rowid IN (SELECT rowid FROM ${Transaction} WHERE ${eq(Transaction.paymentSource, PaymentSource.BILLS)})`;
