import { updateFetchContactVpaState } from '@/people/contacts/ContactsSlice';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import {
  getIsSyncResetDoneForVpa,
  setIsSyncResetDoneForVpa,
} from '@/platform/storage/AsyncStorageUtil';
import { dispatch } from '@/platform/storeRef';
import { watchForReset } from '@/session/session';
import { resetLedgerBookmarks } from './ledgerBookmarks';
import { TransactionLedgerManager } from './TransactionLedgerManager';
import { TransactionRepository } from './TransactionRepository';

/** A row without any UPI address can't be matched to a payee. With more of them too much is missing. */
const MOST_UNMATCHED = 1;
const OLDER_AT_ONCE = 40;

/** Lets the app match contacts with their transactions, if the ledger is fit for that. */
export async function setP2PLedgerState(): Promise<void> {
  const hasUserLeft = watchForReset();
  const unmatched = await TransactionRepository.getNullVpaTxnCounts();
  if (unmatched <= MOST_UNMATCHED && !hasUserLeft()) {
    dispatch(updateFetchContactVpaState(true));
  }
}

/**
 * The same, and asks for older transactions. The first time that the ledger isn't fit, it is fetched
 * from its beginning again: rows of earlier versions lack the addresses.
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
  if (unmatched <= MOST_UNMATCHED) {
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

/** Has the phone fetch older transactions, while the app goes on. */
function handleNativeSync(): void {
  TransactionLedgerManager.fetchOldTransactions(OLDER_AT_ONCE).catch((error: unknown) => {
    EventManager.triggerGenericClientEvent(
      {
        eventType: CLIENT_EVENT_TYPE.NATIVE_DB_TXN_FAILURE,
        eventName: EVENT_TYPE.NATIVE_DB_FAILURE,
        params: { msg: messageOf(error), location: 'ledgerUtils' },
      },
      ['Relic'],
    );
  });
}

/** What the user and one payee have paid each other can't be read. */
export function reportUnreadPayments(error: unknown): void {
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
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.P2P_LEDGER, eventName: EVENT_TYPE[eventName], params },
    ['Relic'],
  );
}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : '');
