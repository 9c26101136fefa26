import { min, sql } from 'drizzle-orm';
import { assignTransactionProperties } from '@/db/assignTransactionProperties';
import { Transaction } from '@/db/tables';
import { ACTION_PATH } from '@/network/client/apiPaths';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { ActionResponse, ResponseEnvelope } from '@/network/wire/answer';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import type { Session } from '@/network/wire/session';
import { createTurns } from '@/platform/async';
import { newId } from '@/platform/chance';
import { heldDatabase } from '@/platform/databaseRef';
import { listOf } from '@/platform/json';
import { localBackendOrigin } from '@/platform/settings/buildSettings';
import {
  retrieveTxnLedgerSyncConfig,
  updateTxnLedgerSyncConfig,
} from '@/platform/storage/txnLedgerConfig';

// Brings the query library along: loaded when the app first asks for older payments.

export const countPayments = (): Promise<number> =>
  heldDatabase().read((db) => db.$count(Transaction));

/** Few enough that the app's own reads and writes don't wait for long in between. */
const STEP = 200;

/** Whoever comes second finds little left to do. */
const inTurn = createTurns();

/** Adds all payments that are older than those that the ledger has. */
export function fetchAllOlderPayments(session: Session, hasUserLeft: () => boolean): Promise<void> {
  return inTurn(async () => {
    while (!hasUserLeft() && (await fetchOlderPayments(STEP, session, hasUserLeft))) {
      // Each step begins where the one before it has ended.
    }
  });
}

/**
 * Adds payments of the session's user to the ledger that are older than those it has. Answers whether
 * there were any.
 */
export async function fetchOlderPayments(
  count: number,
  session: Session,
  hasUserLeft: () => boolean,
): Promise<boolean> {
  const before = await retrieveTxnLedgerSyncConfig();
  const payments = await ask(session, count, await findEnd());
  const [newest, oldest] = [payments[0], payments.at(-1)];
  if (!newest || !oldest) {
    return false;
  }
  await heldDatabase().write(async (db) => {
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
    heldDatabase().read((db) =>
      db.select({ oldest: min(Transaction.epochTimestamp) }).from(Transaction),
    ),
  ]);
  const bookmark = bookmarks?.oldTransactionsSyncTime;
  return bookmark && stored?.oldest ? Math.max(bookmark, stored.oldest) : undefined;
}

async function ask(
  session: Session,
  limit: number,
  toTimestampMilli: number | undefined,
): Promise<TxnDetailsItem[]> {
  const body: ActionRequestContext = {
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
  const response = await send(session, JSON.stringify(body));
  const { RESPONSE } = (await response.json()) as ResponseEnvelope<ActionResponse>;
  return listOf(RESPONSE?.dataSyncResponses)
    .flatMap((answer) =>
      answer.type === 'KVUPI__TRANSACTION' ? listOf(answer.txnDetailsData) : [],
    )
    .filter(({ transactionId }) => transactionId);
}

const ACCESS_TOKEN_EXPIRED = 206;

/** The session that comes with a refresh is left to the app: its next call is given the same one. */
async function send({ at = '', rt = '' }: Session, body: string): Promise<Response> {
  const headers = { 'Content-Type': 'application/json', 'x-request-id': newId(), at };
  const post = (added: object) =>
    fetch(`${localBackendOrigin()}/${ACTION_PATH}`, {
      method: 'POST',
      headers: { ...headers, ...added },
      body,
    });
  const first = await post({});
  const response = first.status === ACCESS_TOKEN_EXPIRED ? await post({ rt }) : first;
  if (response.status !== 200) {
    throw new Error(`Older payments can't be fetched: status ${response.status}`);
  }
  return response;
}
