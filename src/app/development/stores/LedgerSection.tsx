import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { useActionHandler } from '@/actions/useActionHandler';
import { entryType } from '@/db/columns';
import { database } from '@/db/database';
import type { Transaction } from '@/db/tables';
import {
  createPaginationRequestContext,
  createRecentTxnRequestContext,
  creatPendingTxnRequestContext,
  dataSyncRequestAction,
} from '@/history/ledgerRequests';
import { fetchTxnConfigTimeAndTxnList } from '@/history/ledgerState';
import { TransactionLedgerManager } from '@/history/TransactionLedgerManager';
import { selectLedgerSliceState } from '@/history/TransactionLedgerSlice';
import { TransactionRepository } from '@/history/TransactionRepository';
import type { DataSyncRequest } from '@/network/wire/dataSync';
import { unawaited } from '@/platform/async';
import { errorText } from '@/platform/json';
import { useTxnLedgerRemoteConfig } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import { formattedAmount } from '@/platform/text/amounts';
import { capitalize } from '@/platform/text/labels';
import { getISOStringFromEpoch } from '@/platform/time/dates';
import { StoreLine, StoreSection } from './StoreSection';

export function LedgerSection() {
  const { handler } = useActionHandler();
  const { fetchLimit, limit } = useTxnLedgerRemoteConfig();
  const [phoneAnswer, setPhoneAnswer] = useState('not asked');
  const { newest, isWriting, stored } = useLedger(phoneAnswer);

  const ask = (requests: readonly DataSyncRequest[]) =>
    handler(dataSyncRequestAction, undefined, requests);

  async function askForNewer() {
    const bookmarks = await retrieveTxnLedgerSyncConfig();
    await ask(createRecentTxnRequestContext(fetchLimit, bookmarks?.newTransactionsSyncTime));
  }

  // What lies before the oldest row may not do: it can be a payment that was stored alone.
  async function askForOlder() {
    const bookmarks = await retrieveTxnLedgerSyncConfig();
    await ask(createPaginationRequestContext(bookmarks?.oldTransactionsSyncTime, fetchLimit));
  }

  async function checkOpenOnes() {
    const ids = await TransactionRepository.getPendingOrReqTransactionsIDFromDb();
    if (ids.length > 0) {
      await ask([creatPendingTxnRequestContext(ids, fetchLimit)]);
    }
  }

  async function askPhone() {
    setPhoneAnswer('asked');
    try {
      await TransactionLedgerManager.fetchOldTransactions(limit);
      setPhoneAnswer('done');
    } catch (error) {
      setPhoneAnswer(`failed, ${errorText(error)}`);
    }
  }

  return (
    <StoreSection
      title="Ledger"
      buttons={{
        Newer: () => unawaited(askForNewer),
        Older: () => unawaited(askForOlder),
        'Check open ones': () => unawaited(checkOpenOnes),
        'Ask the phone': () => unawaited(askPhone),
      }}
    >
      <StoreLine>{stored?.txnCount ?? '…'} stored</StoreLine>
      <StoreLine>Writing: {isWriting ? 'yes' : 'no'}</StoreLine>
      <StoreLine>Synced from: {timeText(stored?.oldTxnConfigTime)}</StoreLine>
      <StoreLine>Synced to: {timeText(stored?.newTxnConfigTime)}</StoreLine>
      <StoreLine>Phone: {phoneAnswer}</StoreLine>
      {newest.map((row) => (
        <StoreLine key={row.id}>{lineOf(row)}</StoreLine>
      ))}
    </StoreSection>
  );
}

/** What is stored, read anew when rows come, a write ends or the phone answers. */
function useLedger(phoneAnswer: string) {
  const { txnDBWritestatus, newTxnDBWritestatus } = useSelector(selectLedgerSliceState);
  const isWriting = txnDBWritestatus || newTxnDBWritestatus;

  const [newest, setNewest] = useState<readonly Transaction[]>([]);
  useEffect(
    () =>
      database.liveQuery(
        TransactionRepository.readTransactionsFromDbQuery(20, 0),
        setNewest,
        () => undefined,
      ),
    [],
  );

  const [stored, setStored] = useState<Awaited<ReturnType<typeof fetchTxnConfigTimeAndTxnList>>>();
  useEffect(() => {
    let isOutdated = false;
    void fetchTxnConfigTimeAndTxnList().then((found) => {
      if (!isOutdated) {
        setStored(found);
      }
    });
    return () => {
      isOutdated = true;
    };
  }, [newest, isWriting, phoneAnswer]);

  return { newest, isWriting, stored };
}

function lineOf({ entryType: type, payerName, payeeName, amount, status }: Transaction): string {
  const name = type === entryType.credit ? payerName : payeeName;
  return `${name} ₹${formattedAmount(amount ?? 0)} ${capitalize(status)}`;
}

function timeText(time: number | null | undefined): string {
  return time ? getISOStringFromEpoch(time) : 'none';
}
