import { min, sql } from 'drizzle-orm';
import { assignTransactionProperties } from '@/db/assignTransactionProperties';
import { database } from '@/db/database';
import { Transaction } from '@/db/tables';
import { Aapi } from '@/network/client/Aapi';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { createTurns } from '@/platform/async';
import { errorText, listOf } from '@/platform/json';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';
import { dispatch } from '@/platform/storeRef';

// Brings the query library along: loaded when the app first asks for older payments.

export const countPayments = (): Promise<number> => database.read((db) => db.$count(Transaction));

/** Few enough that the app's own reads and writes don't wait for long in between. */
const STEP = 200;

/** Whoever comes second finds little left to do. */
const inTurn = createTurns();

/** Adds all payments that are older than those that the ledger has. */
export function fetchAllOlderPayments(hasUserLeft: () => boolean): Promise<void> {
  return inTurn(async () => {
    while (!hasUserLeft() && (await fetchOlderPayments(STEP, hasUserLeft))) {
      // Each step begins where the one before it has ended.
    }
  });
}

/**
 * Adds payments to the ledger that are older than those it has. Answers whether there were any.
 */
export async function fetchOlderPayments(
  count: number,
  hasUserLeft: () => boolean,
): Promise<boolean> {
  const before = await retrieveTxnLedgerSyncConfig();
  const payments = await ask(count, await findEnd());
  const [newest, oldest] = [payments[0], payments.at(-1)];
  if (!newest || !oldest) {
    return false;
  }
  await database.write(async (db) => {
    if (!hasUserLeft()) {
      // What else the app has of a payment may be newer.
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
  const bookmarks = await retrieveTxnLedgerSyncConfig();
  // Where the app has moved it meanwhile, payments may lie between there and these.
  const isWhereItWas =
    (bookmarks?.oldTransactionsSyncTime || 0) === (before?.oldTransactionsSyncTime || 0);
  if (isWhereItWas && !hasUserLeft()) {
    await updateTxnLedgerSyncConfig(
      JSON.stringify({
        oldTransactionsSyncTime: oldest.epochTimestamp,
        newTransactionsSyncTime: bookmarks?.newTransactionsSyncTime || newest.epochTimestamp,
      }),
    );
  }
  return true;
}

/** The time before which the ledger lacks payments; none for one that begins with the newest. */
async function findEnd(): Promise<number | undefined> {
  const [bookmarks, [stored]] = await Promise.all([
    retrieveTxnLedgerSyncConfig(),
    database.read((db) => db.select({ oldest: min(Transaction.epochTimestamp) }).from(Transaction)),
  ]);
  const bookmark = bookmarks?.oldTransactionsSyncTime;
  return bookmark && stored?.oldest ? Math.max(bookmark, stored.oldest) : undefined;
}

/**
 * The app's own client makes the call: it knows the server, renews a session and keeps the new one. It
 * leaves the payments to the caller, who hasn't named them as data for the app's stores.
 */
async function ask(limit: number, toTimestampMilli: number | undefined): Promise<TxnDetailsItem[]> {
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
