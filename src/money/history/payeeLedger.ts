import { updateFetchContactVpaState } from '@/people/contacts/ContactsSlice';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import {
  getIsSyncResetDoneForVpa,
  setIsSyncResetDoneForVpa,
} from '@/platform/storage/AsyncStorageUtil';
import { dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { resetLedgerBookmarks } from './sync/ledgerBookmarks';
import { TransactionLedgerManager } from './sync/TransactionLedgerManager';
import { TransactionRepository } from './TransactionRepository';

/**
 * Transactions without any UPI address can't be matched with a payee. If there are more of them
 * than this, contacts aren't matched with the ledger at all.
 */
const MAX_UNMATCHED = 1;
const OLDER_PER_SYNC = 40;

/** Lets the app match contacts with their transactions, if the ledger is complete enough. */
export async function setP2PLedgerState(): Promise<void> {
  const hasUserLeft = watchForReset();
  const unmatched = await TransactionRepository.getNullVpaTxnCounts();
  if (unmatched <= MAX_UNMATCHED && !hasUserLeft()) {
    dispatch(updateFetchContactVpaState(true));
  }
}

/**
 * Does the same as `setP2PLedgerState`, and has the phone fetch older transactions. If the ledger
 * isn't complete enough, all of it is fetched again, but only once. This repairs rows that earlier
 * versions of the app have stored without addresses.
 */
export async function handleP2PContactFetch(): Promise<void> {
  const hasUserLeft = watchForReset();
  const unmatched = await orReport(
    'FAILED_TO_FETCH_NULL_VPA_COUNTS',
    TransactionRepository.getNullVpaTxnCounts(),
  );
  if (unmatched === undefined || hasUserLeft()) {
    return;
  }
  report('TXNS_WITH_NULL_VPA_COUNT', { txnWithNullVpaCount: unmatched });
  if (unmatched <= MAX_UNMATCHED) {
    dispatch(updateFetchContactVpaState(true));
    handleNativeSync();
    return;
  }
  const isResentDone = await orReport('FAILED_TO_FETCH_CONFIG', wasFetchedAgain());
  if (isResentDone === undefined || hasUserLeft()) {
    return;
  }
  report('SYNC_CONFIG_RESET_START', { isResentDone });
  if (isResentDone) {
    handleNativeSync();
  } else {
    await orReport('FAILED_TO_RESET_CONFIG', fetchAllAgain(hasUserLeft));
  }
}

const wasFetchedAgain = async () => (await getIsSyncResetDoneForVpa()) ?? false;

async function fetchAllAgain(hasUserLeft: () => boolean): Promise<void> {
  await resetLedgerBookmarks();
  if (hasUserLeft()) {
    return;
  }
  unawaited(() => setIsSyncResetDoneForVpa(true));
  handleNativeSync();
  report('SYNC_CONFIG_RESET_END', { isResentDone: true });
}

/** Starts the native sync of older transactions, without waiting for it. */
function handleNativeSync(): void {
  TransactionLedgerManager.fetchOldTransactions(OLDER_PER_SYNC).catch((error: unknown) => {
    reportEvent('NATIVE_DB_TXN_FAILURE', EVENT_TYPE.NATIVE_DB_FAILURE, ['Relic'], {
      msg: messageOf(error),
      location: 'ledgerUtils',
    });
  });
}

/** Reports that the payments between the user and one payee couldn't be read. */
export function reportPayeeReadFailure(error: unknown): void {
  report('FAILED_TO_FETCH_TXN', { msg: messageOf(error) });
}

type EventName = keyof typeof EVENT_TYPE;

async function orReport<Result>(
  eventName: EventName,
  work: Promise<Result>,
): Promise<Result | undefined> {
  try {
    return await work;
  } catch (error) {
    report(eventName, { msg: messageOf(error) });
    return undefined;
  }
}

function report(eventName: EventName, params: Record<string, unknown>): void {
  reportEvent('P2P_LEDGER', EVENT_TYPE[eventName], ['Relic'], params);
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : '');
