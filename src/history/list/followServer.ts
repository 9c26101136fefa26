import { limitWait } from '@/platform/async';
import { fetchTxnLedgerUpdateConfig as settings } from '@/platform/remoteConfig/getters';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
} from '../ledgerRequests';
import { TransactionRepository } from '../TransactionRepository';
import { askForPayments, type LedgerAnswer } from './askForPayments';
import { reportListFailure, reportRequest } from './ledgerEvents';
import { endAfter, type SyncState } from './ledgerRules';

interface FollowingList {
  source?: string;
  getSynced: () => SyncState;
  /** Whether older payments are wanted, by what the list knows at this moment. */
  isMoreWanted: () => boolean;
  learn: (news: Partial<SyncState>, answer?: LedgerAnswer) => void;
}

/**
 * Asks for newer payments and for the state of open ones again and again, and for older ones as long
 * as they are wanted. The answers are stored by themselves, and the list finds them in the table.
 */
export function followServer({ source, getSynced, isMoreWanted, learn }: FollowingList) {
  let isOver = false;
  let isAskingNewer = false;
  let isAskingOlder = false;
  let pause: ReturnType<typeof setTimeout> | undefined;

  async function askForNewer(): Promise<void> {
    if (isAskingNewer) {
      return;
    }
    isAskingNewer = true;
    const { newest, isKnown } = await lookUpBookmarks();
    if (isKnown && !isOver) {
      reportRequest('RN_FRESH_API_CALL_TXN', { configTime: newest, source });
      const answer = await askForPayments(
        createRecentTxnRequestContext(settings().fetchLimit, newest),
      );
      await lookUpBookmarks();
      if (answer) {
        // Without a bound the newest come: if there are none, there is nothing at all.
        const end = newest ? undefined : endAfter(answer, undefined);
        tell({ hasAnswered: true, ...(end === 'NO_PAYMENTS' && { end }) }, answer);
      } else if (getSynced().from === undefined) {
        // Older ones would be the same that have just not come.
        rest();
      }
    }
    isAskingNewer = false;
    askForOlder();
  }

  function askForOlder(): void {
    const { from } = getSynced();
    // The first answer to who asks for newer ones brings the same.
    const isOnItsWay = from === undefined && isAskingNewer;
    if (!isOver && !pause && !isAskingOlder && !isOnItsWay && isMoreWanted()) {
      isAskingOlder = true;
      void askForPage().then((hasMoved) => {
        isAskingOlder = false;
        if (!hasMoved) {
          rest();
        }
        askForOlder();
      });
    }
  }

  /** Whether the phone has more of the ledger now. */
  async function askForPage(): Promise<boolean> {
    const { oldest, isKnown } = await lookUpBookmarks();
    // Others may have fetched them.
    if (!isKnown || isOver || !isMoreWanted()) {
      return isKnown;
    }
    reportRequest('RN_OLD_API_CALL_TXN', { configTime: oldest, isPaginationApiCall: true, source });
    const answer = await askForPayments(
      createPaginationRequestContext(oldest, settings().fetchLimit),
    );
    const after = await lookUpBookmarks();
    if (answer) {
      tell({ end: endAfter(answer, oldest) }, answer);
    }
    return answer !== undefined && after.oldest !== oldest;
  }

  async function askForOpenOnes(): Promise<void> {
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

  /** How far the ledger is synced. Others sync it too, so it is read each time. */
  async function lookUpBookmarks() {
    try {
      const bookmarks = await limitWait(retrieveTxnLedgerSyncConfig());
      const oldest = bookmarks?.oldTransactionsSyncTime || undefined;
      tell({ from: oldest });
      return { oldest, newest: bookmarks?.newTransactionsSyncTime || undefined, isKnown: true };
    } catch (error) {
      reportListFailure('RN_FRESH_API_CALL_TXN', error);
      return { isKnown: false };
    }
  }

  function tell(news: Partial<SyncState>, answer?: LedgerAnswer): void {
    if (!isOver) {
      learn(news, answer);
    }
  }

  /** A server in trouble isn't asked for older ones again at once. */
  function rest(): void {
    if (!isOver) {
      pause ??= setTimeout(() => {
        pause = undefined;
        askForOlder();
      }, settings().pollingIntervalMillis);
    }
  }

  const polls = [
    repeat(askForNewer, () => settings().pollingIntervalMillis),
    repeat(askForOpenOnes, () => settings().pendingPollingIntervalMillis),
  ];
  void askForNewer();

  return {
    /** To be called whenever what is wanted may have changed. */
    askForOlder,
    stop: () => {
      isOver = true;
      clearTimeout(pause);
      polls.forEach((end) => end());
    },
  };
}

/** Takes a step after each pause, whose length may change, until the returned function is called. */
export function repeat(step: () => unknown, pause: () => number): () => void {
  let timer: ReturnType<typeof setTimeout>;
  function wait(): void {
    timer = setTimeout(() => {
      wait();
      step();
    }, pause());
  }
  wait();
  return () => clearTimeout(timer);
}
