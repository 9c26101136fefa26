import { createTurns, limitWait, unawaited } from '@/platform/async';
import { fetchTxnLedgerUpdateConfig as settings } from '@/platform/remoteConfig/getters';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
} from '@/serverPages/pages/fetch/ledgerRequests';
import { getSession, watchForReset } from '@/session/session';
import { whenUserLeaves } from '@/session/userLeaves';
import { TransactionRepository } from '../TransactionRepository';
import { askForPayments, type LedgerAnswer } from './askForPayments';
import { spanOfBookmarks } from './ledgerBookmarks';
import { reportListFailure, reportRequest } from './ledgerEvents';
import { endAfter, type SyncState } from './syncState';

interface FollowingList {
  source?: string;
  /** Whether the list needs older payments at this moment. */
  isOlderWanted: () => boolean;
  onSyncChange: (changes: Partial<SyncState>, answer?: LedgerAnswer) => void;
}

/**
 * The lists request older payments one after another, and each request continues where the last one
 * has ended. The native sync doesn't take turns with them, because a list would have to wait for it.
 */
let inTurn = createTurns();
whenUserLeaves(() => {
  inTurn = createTurns();
});

/**
 * Regularly asks the server for newer payments and for the state of open ones, and for older
 * payments as long as they are wanted. The answers aren't passed to the list: they are stored, and
 * the list finds them in the table.
 */
export function followServer({ source, isOlderWanted, onSyncChange }: FollowingList) {
  let isOver = false;
  let isAskingForOlder = false;
  let pause: ReturnType<typeof setTimeout> | undefined;

  /** Asks until the phone has the very newest payment, because answers begin with the oldest. */
  async function askForNewer(): Promise<void> {
    let hasMore = true;
    while (hasMore) {
      hasMore = await askForNewerPage();
    }
  }

  /** Returns whether this has brought payments and the server has even newer ones. */
  async function askForNewerPage(): Promise<boolean> {
    const bookmarks = await lookUpBookmarks();
    if (!bookmarks || isOver) {
      return false;
    }
    const { newest } = bookmarks;
    reportRequest('RN_FRESH_API_CALL_TXN', { configTime: newest, source });
    const answer = await askForPayments(
      createRecentTxnRequestContext(settings().fetchLimit, newest),
    );
    const after = await lookUpBookmarks();
    if (answer) {
      // A request without a bound returns the newest payments. If there are none, the user has
      // none.
      const hasNone = !newest && endAfter(answer, undefined) === undefined;
      changeSync({ hasAnswered: true, ...(hasNone && { end: undefined }) }, answer);
    }
    if (!newest) {
      // Older payments can only be asked for once the newest are stored.
      changeSync({ isStuck: !after?.newest });
      return false;
    }
    return answer?.hasMoreData === true && (after?.newest ?? 0) > newest;
  }

  /** The list has to call this whenever it may need older payments. */
  async function askForOlder(): Promise<void> {
    if (isAskingForOlder || isOver || !isOlderWanted()) {
      return;
    }
    isAskingForOlder = true;
    // An earlier failure says nothing about this request.
    changeSync({ isStuck: false });
    while (!isOver && isOlderWanted()) {
      const hasMoved = await inTurn(askForOlderPage);
      changeSync({ isStuck: !hasMoved });
      if (!hasMoved) {
        await pauseAfterFailure();
      }
    }
    isAskingForOlder = false;
  }

  /** Returns whether the phone has more of the ledger now. */
  async function askForOlderPage(): Promise<boolean> {
    const before = await lookUpBookmarks();
    // Another list may have fetched them in the meantime.
    if (!before || isOver || !isOlderWanted()) {
      return before !== undefined;
    }
    const { oldest } = before;
    reportRequest('RN_OLD_API_CALL_TXN', { configTime: oldest, isPaginationApiCall: true, source });
    const answer = await askForPayments(
      createPaginationRequestContext(oldest, settings().fetchLimit),
    );
    if (!answer) {
      return false;
    }
    const after = await lookUpBookmarks();
    changeSync({ end: endAfter(answer, oldest) }, answer);
    return after?.oldest !== oldest;
  }

  /** Waits before the next request, to spare a server that is in trouble. */
  async function pauseAfterFailure(): Promise<void> {
    if (!isOver) {
      await new Promise((resolve) => {
        pause = setTimeout(resolve, settings().pollingIntervalMillis);
      });
    }
  }

  /**
   * Reads the times between which the phone has all payments. Other lists and the native sync move
   * them too, so they are read each time.
   */
  async function lookUpBookmarks() {
    try {
      const synced = spanOfBookmarks(await limitWait(retrieveTxnLedgerSyncConfig()));
      changeSync({ from: synced?.first });
      return { oldest: synced?.first, newest: synced?.last };
    } catch (error) {
      reportListFailure('RN_FRESH_API_CALL_TXN', error);
      return undefined;
    }
  }

  function changeSync(changes: Partial<SyncState>, answer?: LedgerAnswer): void {
    if (!isOver) {
      onSyncChange(changes, answer);
    }
  }

  const polls = [
    repeat(askForNewer, () => settings().pollingIntervalMillis, 0),
    followOpenPayments(),
  ];

  return {
    askForOlder,
    stop: () => {
      isOver = true;
      clearTimeout(pause);
      polls.forEach((end) => end());
    },
  };
}

/**
 * Fetches this many payments from before those that the phone has. Returns whether the server has
 * even older ones.
 */
export async function bringOlderPayments(count: number): Promise<boolean> {
  const hasUserLeft = watchForReset();
  const synced = spanOfBookmarks(await limitWait(retrieveTxnLedgerSyncConfig()));
  if (hasUserLeft() || !getSession()?.isLoggedIn) {
    return false;
  }
  const answer = await askForPayments(createPaginationRequestContext(synced?.first, count));
  if (!answer && !hasUserLeft()) {
    throw new Error("Older payments can't be fetched");
  }
  return answer?.hasMoreData === true;
}

/** Regularly asks for the state of open payments, until the returned function is called. */
export function followOpenPayments(firstPause?: number): () => void {
  let isOver = false;

  async function ask(): Promise<void> {
    try {
      const ids = await TransactionRepository.getPendingOrReqTransactionsIDFromDb();
      if (ids.length > 0 && !isOver) {
        reportRequest('RN_PENDING_API_CALL_TXN');
        await askForPayments([creatPendingTxnRequestContext(ids, settings().fetchLimit)]);
      }
    } catch (error) {
      reportListFailure('PENDING_LIST_FETCH_FAILURE', error);
    }
  }

  const end = repeat(ask, () => settings().pendingPollingIntervalMillis, firstPause);
  return () => {
    isOver = true;
    end();
  };
}

/**
 * Runs a step after each pause, until the returned function is called. The length of the pause may
 * change. If the previous step is still running, the next one is skipped.
 */
export function repeat(step: () => unknown, pause: () => number, firstPause = pause()): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let isRunning = false;

  function wait(milliseconds: number): void {
    timer = setTimeout(() => {
      wait(pause());
      unawaited(runStep);
    }, milliseconds);
  }

  async function runStep(): Promise<void> {
    if (!isRunning) {
      isRunning = true;
      try {
        await step();
      } finally {
        isRunning = false;
      }
    }
  }

  wait(firstPause);
  return () => clearTimeout(timer);
}
