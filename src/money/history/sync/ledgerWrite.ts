import type { DataSyncRequest, DataSyncResponse, TxnDetailsItem } from '@/network/wire/dataSync';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { errorText, listOf } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import {
  changeBookmarks,
  kindOfAnswer,
  nextBookmarks,
  type LedgerAnswerKind,
} from './ledgerBookmarks';
import { updateNewTxnWriteState, updateOldTxnWriteState } from './TransactionLedgerSlice';

/**
 * Stores the transactions of one answer. If they came with a page, there are no requests, and they
 * are only written. If they answer an action, they also move the bookmarks. That happens in the
 * background, and a flag in the state is set until it is done.
 */
export function writeLedgerAnswer(
  { type, txnDetailsData, hasMoreData }: DataSyncResponse<'KVUPI__TRANSACTION'>,
  requests?: readonly DataSyncRequest[],
): Promise<unknown> | undefined {
  const items = listOf(txnDetailsData);
  if (!requests) {
    return items.length > 0 ? writeRows(items) : undefined;
  }
  const kind = kindOfAnswer(requests[0]);
  if (items.length > 0) {
    const hasUserLeft = watchForReset();
    const [request] = requests;
    unawaited(() => writeWithFlag({ kind, request, items, hasMoreData, hasUserLeft }));
  } else {
    report('TXN_LEDGER_DEBUGGING', 'TXN_DATA_SYNC_RESPONSE', {
      dataSyncType: type,
      backendResponseLength: txnDetailsData?.length,
      msg: 'typedDataSyncResponse is empty or null',
      dataRequestType: kind,
    });
  }
  return undefined;
}

interface LedgerAnswer {
  kind: LedgerAnswerKind;
  request: DataSyncRequest | undefined;
  items: readonly TxnDetailsItem[];
  hasMoreData: boolean | undefined;
  hasUserLeft: () => boolean;
}

const flags = {
  OLD_DATA_SYNC_RESPONSE: updateOldTxnWriteState,
  NEW_DATA_SYNC_RESPONSE: updateNewTxnWriteState,
  RECONCILIATION_DATA_SYNC_RESPONSE: undefined,
};

const running = new Set<LedgerAnswer>();

/**
 * Sets the flag while it writes. Screens read the table and the bookmarks as soon as the flag is
 * cleared, so it stays set until the last write of the same kind has ended.
 */
async function writeWithFlag(answer: LedgerAnswer): Promise<void> {
  running.add(answer);
  setFlag(answer, true);
  if (await writeTransactions(answer)) {
    await moveBookmarks(answer);
  }
  running.delete(answer);
  // Writes for a user who has left must not keep the next user's flag set.
  if (![...running].some(({ kind, hasUserLeft }) => kind === answer.kind && !hasUserLeft())) {
    setFlag(answer, false);
  }
}

function setFlag({ kind, hasUserLeft }: LedgerAnswer, isWriting: boolean): void {
  const change = flags[kind]?.(isWriting);
  if (change && !hasUserLeft()) {
    dispatch(change);
  }
}

/** Returns whether the transactions are in the table now. */
async function writeTransactions({ kind, items, hasMoreData }: LedgerAnswer): Promise<boolean> {
  const about = { locationOfError, backendResponseLength: items.length };
  try {
    const written = await writeRows(items);
    if (written) {
      report('TXN_DB_WRITE', 'DB_WRITE_SUCCESS', {
        ...about,
        ...written,
        ...timesOf(items),
        backendHasMoreData: hasMoreData,
        dataRequestType: kind,
      });
    }
    return written !== undefined;
  } catch (error) {
    report('TXN_DB_WRITE', 'DB_WRITE_FAILED', { ...about, msg: errorText(error) });
    return false;
  }
}

/** Returns undefined if the user has left before the write. */
async function writeRows(items: readonly TxnDetailsItem[]) {
  const hasUserLeft = watchForReset();
  const { TransactionRepository } = await import('../TransactionRepository');
  return hasUserLeft() ? undefined : TransactionRepository.writeTransactionsToDb(items);
}

async function moveBookmarks({ kind, request, items, hasUserLeft }: LedgerAnswer): Promise<void> {
  try {
    await changeBookmarks((stored) => {
      if (hasUserLeft()) {
        return undefined;
      }
      report('TXN_LEDGER_DEBUGGING', 'ASYNC_STORE_READ_SUCCESS', {
        locationOfError,
        ...timesOf(items),
        previousNewConfig: stored.newTransactionsSyncTime,
        previousOldConfig: stored.oldTransactionsSyncTime,
        dataRequestType: kind,
      });
      return nextBookmarks(request, stored, items);
    });
  } catch (error) {
    report('TXN_LEDGER_DEBUGGING', 'AYSNC_STORE_READ_FAILED', {
      locationOfError,
      backendResponseLength: items.length,
      errorMessage: errorText(error),
    });
  }
}

function timesOf(items: readonly TxnDetailsItem[]) {
  return {
    firstElementTimeConfig: items[0]?.epochTimestamp,
    lastElementTimeConfig: items.at(-1)?.epochTimestamp,
  };
}

/** Identifies this file in the events that it sends. */
const locationOfError = 'DATA_STORE_UTIL';

function report(
  eventType: 'TXN_DB_WRITE' | 'TXN_LEDGER_DEBUGGING',
  eventName: keyof typeof EVENT_TYPE,
  params: Record<string, unknown>,
): void {
  reportEvent(eventType, EVENT_TYPE[eventName], ['Relic'], params);
}
