import { min, sql } from 'drizzle-orm';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { Aapi } from '@/network/client/Aapi';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { createTurns } from '@/platform/async';
import { errorText, listOf } from '@/platform/json';
import { retrieveTxnLedgerSyncConfig } from '@/platform/storage/txnLedgerConfig';
import { dispatch } from '@/platform/storeRef';
import { assignTransactionProperties } from './assignTransactionProperties';
import { changeBookmarks } from './ledgerBookmarks';

// This module loads the query library, so it has to be imported dynamically.

export const countPayments = (): Promise<number> => database.read((db) => db.$count(Transaction));

/**
 * The number of payments per request. During larger writes, other reads and writes would wait
 * longer.
 */
const BATCH_SIZE = 200;

/** Runs only one fetch of all payments at a time. A second one then only fetches what is left. */
const inTurn = createTurns();

/** Adds all payments that are older than those in the ledger. */
export function fetchAllOlderPayments(hasUserLeft: () => boolean): Promise<void> {
  return inTurn(async () => {
    while (!hasUserLeft() && (await fetchOlderPayments(BATCH_SIZE, hasUserLeft))) {
      // Each batch begins where the one before it has ended.
    }
  });
}

/** Adds payments that are older than those in the ledger. Returns whether there were any. */
export async function fetchOlderPayments(
  count: number,
  hasUserLeft: () => boolean,
): Promise<boolean> {
  const before = await retrieveTxnLedgerSyncConfig();
  const payments = await requestPayments(count, await findOldestSynced());
  const [newest, oldest] = [payments[0], payments.at(-1)];
  if (!newest || !oldest) {
    return false;
  }
  await database.write(async (db) => {
    if (!hasUserLeft()) {
      // A payment that is already stored only gets the UPI addresses that it lacks, because its
      // other fields may be newer than this answer.
      await db
        .insert(Transaction)
        .values(payments.map(assignTransactionProperties))
        .onConflictDoUpdate({
          target: Transaction.id,
          set: {
            payerVpa: sql`coalesce(${Transaction.payerVpa}, excluded.${sql.identifier('payerVpa')})`,
            payeeVpa: sql`coalesce(${Transaction.payeeVpa}, excluded.${sql.identifier('payeeVpa')})`,
          },
        });
    }
  });
  await changeBookmarks((bookmarks) => {
    // If the app has moved the bookmark meanwhile, payments may be missing between it and these.
    // Then the bookmark stays, so that they are fetched later.
    const isUnmoved =
      (bookmarks.oldTransactionsSyncTime || 0) === (before?.oldTransactionsSyncTime || 0);
    return isUnmoved && !hasUserLeft()
      ? {
          oldTransactionsSyncTime: oldest.epochTimestamp,
          newTransactionsSyncTime: bookmarks.newTransactionsSyncTime || newest.epochTimestamp,
        }
      : undefined;
  });
  return true;
}

/**
 * Returns the time before which payments may be missing in the ledger. If there is no bookmark or
 * no stored payment, it returns `undefined`, and the newest payments are fetched first.
 */
async function findOldestSynced(): Promise<number | undefined> {
  const [bookmarks, [stored]] = await Promise.all([
    retrieveTxnLedgerSyncConfig(),
    database.read((db) => db.select({ oldest: min(Transaction.epochTimestamp) }).from(Transaction)),
  ]);
  const bookmark = bookmarks?.oldTransactionsSyncTime;
  return bookmark && stored?.oldest ? Math.max(bookmark, stored.oldest) : undefined;
}

/**
 * Requests payments with the app's own client, because that refreshes and stores the session's
 * tokens. The client doesn't store the payments, because `dataSyncRequests` is in the payload, but
 * not in the arguments of the call.
 */
async function requestPayments(
  limit: number,
  toTimestampMilli: number | undefined,
): Promise<TxnDetailsItem[]> {
  const payload: ActionRequestContext = {
    actionRequestContext: { type: 'SYNC_DATA_REQUEST' },
    dataSyncRequests: [
      {
        type: 'KVUPI__TRANSACTION',
        from: 'APP',
        policy: 'FRESH',
        orderBy: 'DESC',
        limit,
        toTimestampMilli,
      },
    ],
  };
  const { data, error } = await dispatch(
    Aapi.endpoints.apiCall.initiate(
      { payload, suppressTimeoutError: true, ignoreMiddlewareRouting: true },
      { track: false },
    ),
  );
  if (error) {
    throw new Error(`Older payments can't be fetched: ${errorText(error)}`);
  }
  return listOf(data?.RESPONSE?.dataSyncResponses)
    .flatMap((answer) =>
      answer.type === 'KVUPI__TRANSACTION' ? listOf(answer.txnDetailsData) : [],
    )
    .filter(({ transactionId }) => transactionId);
}
