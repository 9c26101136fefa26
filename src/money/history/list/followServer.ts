import { createTurns, limitWait, unawaited } from '@/platform/async';
import { fetchTxnLedgerUpdateConfig as settings } from '@/platform/remoteConfig/getters';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
} from '@/serverPages/pages/fetch/ledgerRequests';
import { whenUserLeaves } from '@/session/userLeaves';
import { spanOfBookmarks } from '../ledgerBookmarks';
import { TransactionRepository } from '../TransactionRepository';
import { askForPayments, type LedgerAnswer } from './askForPayments';
import { reportListFailure, reportRequest } from './ledgerEvents';
import { endAfter, type SyncState } from './ledgerRules';

interface FollowingList {
  source?: string;
  /** By what the list knows at this moment. */
  isOlderWanted: () => boolean;
  learn: (news: Partial<SyncState>, answer?: LedgerAnswer) => void;
}

/**
 * Only one request for older payments runs at a time. A screen that is left and opened again waits
 * for the answer to its earlier request, and goes on from there.
 */
let inTurn = createTurns();
whenUserLeaves(() => {
  inTurn = createTurns();
});

/**
 * Asks for newer payments and for the state of open ones again and again, and for older ones as long
 * as they are wanted. The answers are stored by themselves, and the list finds them in the table.
 */
export function followServer({ source, isOlderWanted, learn }: FollowingList) {
  let isOver = false;
  let isAskingForOlder = false;
  let pause: ReturnType<typeof setTimeout> | undefined;

  async function askForNewer(): Promise<void> {
    const bookmarks = await lookUpBookmarks();
    if (!bookmarks || isOver) {
      return;
    }
    const { newest } = bookmarks;
    reportRequest('RN_FRESH_API_CALL_TXN', { configTime: newest, source });
    const answer = await askForPayments(
      createRecentTxnRequestContext(settings().fetchLimit, newest),
    );
    const after = await lookUpBookmarks();
    if (answer) {
      // Without a bound the newest come: if there are none, there is nothing at all.
      const hasNone = !newest && endAfter(answer, undefined) === undefined;
      tell({ hasAnswered: true, ...(hasNone && { end: undefined }) }, answer);
    }
    if (!newest) {
      // Older payments can only be asked for once the newest are stored.
      tell({ isStuck: !after?.newest });
    }
  }

  /** To be called whenever they may have come to be wanted. */
  async function askForOlder(): Promise<void> {
    if (isAskingForOlder || isOver || !isOlderWanted()) {
      return;
    }
    isAskingForOlder = true;
    // An earlier failure says nothing about this request.
    tell({ isStuck: false });
    while (!isOver && isOlderWanted()) {
      const hasMoved = await inTurn(askForOlderPage);
      tell({ isStuck: !hasMoved });
      if (!hasMoved) {
        await rest();
      }
    }
    isAskingForOlder = false;
  }

  /** Whether the phone has more of the ledger now. */
  async function askForOlderPage(): Promise<boolean> {
    const before = await lookUpBookmarks();
    // Others may have fetched them.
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
    tell({ end: endAfter(answer, oldest) }, answer);
    return after?.oldest !== oldest;
  }

  /** A server in trouble isn't asked again at once. */
  async function rest(): Promise<void> {
    if (!isOver) {
      await new Promise((resolve) => {
        pause = setTimeout(resolve, settings().pollingIntervalMillis);
      });
    }
  }

  /**
   * Between which times the phone has all payments. Others sync them too, so it is read each time.
   */
  async function lookUpBookmarks() {
    try {
      const synced = spanOfBookmarks(await limitWait(retrieveTxnLedgerSyncConfig()));
      tell({ from: synced?.first });
      return { oldest: synced?.first, newest: synced?.last };
    } catch (error) {
      reportListFailure('RN_FRESH_API_CALL_TXN', error);
      return undefined;
    }
  }

  function tell(news: Partial<SyncState>, answer?: LedgerAnswer): void {
    if (!isOver) {
      learn(news, answer);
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

/** Asks for the state of open payments again and again, until the returned function is called. */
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
 * Takes a step after each pause, whose length may change, until the returned function is called. One
 * that is still under way isn't taken again beside itself.
 */
export function repeat(step: () => unknown, pause: () => number, firstPause = pause()): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let isUnderWay = false;

  function wait(milliseconds: number): void {
    timer = setTimeout(() => {
      wait(pause());
      unawaited(take);
    }, milliseconds);
  }

  async function take(): Promise<void> {
    if (!isUnderWay) {
      isUnderWay = true;
      try {
        await step();
      } finally {
        isUnderWay = false;
      }
    }
  }

  wait(firstPause);
  return () => clearTimeout(timer);
}
