import {
  and,
  desc,
  eq,
  getTableColumns,
  inArray,
  min,
  ne,
  or,
  sql,
  type SQL,
  type SQLWrapper,
} from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { entryType, txnStatus } from '@/db/columns';
import { database, type DatabaseReader, type DatabaseWriter } from '@/db/database';
import { orReport, writeForUser } from '@/db/syncedEntries';
import { Transaction } from '@/db/tables';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { textOf } from '@/platform/json';
import { assignTransactionProperties } from './assignTransactionProperties';

/** An account of the user that has sent or received money. */
export interface TxnPaymentMethod {
  /** The last four characters of the account's masked number. */
  maskNumber: string;
  method: string;
  bankCode: string;
  bankName: string;
}

export interface TxnBatchWriteResult {
  /** The number of transactions in the ledger after the write. */
  txnListCount: number;
  tasksTobeUpdated: number;
  tasksToCreate: number;
}

/** The user's ledger on this phone. */
export const TransactionRepository = {
  /** Returns all transactions with one other party, newest first. */
  getTransactionByVpaORMobileNumber: (vpa: string, mobile?: string) =>
    database.read((db) =>
      db
        .select()
        .from(Transaction)
        .where(isWithPayee(vpa, mobile))
        .orderBy(desc(Transaction.epochTimestamp), desc(Transaction.id)),
    ),

  countTransactions: (): Promise<number> => database.read((db) => db.$count(Transaction)),

  /** Returns the ids of the transactions whose outcome is still open. */
  getPendingOrReqTransactionsIDFromDb: async (): Promise<string[]> => {
    const isOpen = inArray(Transaction.status, [txnStatus.pending, txnStatus.requested]);
    const rows = await database.read((db) =>
      db.select({ id: Transaction.id }).from(Transaction).where(isOpen),
    );
    return rows.map(({ id }) => id);
  },

  /** Counts the transactions without any UPI address. */
  getNullVpaTxnCounts: (): Promise<number> =>
    countWithout(Transaction.payerVpa, Transaction.payeeVpa),

  /** Counts the transactions without any bank. */
  getTransactionWithNullPayerPayeeBank: (): Promise<number> =>
    countWithout(Transaction.payerBankName, Transaction.payeeBankName),

  getUniquePaymentMethod,
  writeTransactionsToDb,

  /**
   * Deletes all transactions. A failure is only reported, so that it doesn't keep the user from
   * giving up the UPI ID.
   */
  resetDB: async (): Promise<void> => {
    const emptied = database.write(async (db) => {
      await db.delete(Transaction);
    });
    await orReport(emptied, 'TRANSACTION_DB_FAILURE', {
      customMsg: 'Failed to Clear DB',
      dbType: 'Transaction DB',
    });
  },
};

/** The condition for all payments between the user and one other party. */
export function isWithPayee(vpa: string, mobile?: string): SQL | undefined {
  return or(
    eq(Transaction.payerVpa, vpa),
    eq(Transaction.payeeVpa, vpa),
    mobile ? eq(Transaction.payeeContactNumber, mobile) : undefined,
  );
}

/** The columns with the accounts of the two sides of a payment. */
export const payer = {
  bankName: Transaction.payerBankName,
  maskedNumber: Transaction.payerBankMaskedAccountNumber,
  bankCode: Transaction.payerBankCode,
};
export const payee = {
  bankName: Transaction.payeeBankName,
  maskedNumber: Transaction.payeeBankMaskedAccountNumber,
  bankCode: Transaction.payeeBankCode,
};

function countWithout(...columns: SQLiteColumn[]): Promise<number> {
  const isEmpty = and(...columns.map((column) => sql`coalesce(${column}, '') = ''`));
  return database.read((db) => db.$count(Transaction, isEmpty));
}

/**
 * Lists the user's accounts that occur in the ledger. Accounts of one bank whose numbers end in the
 * same two digits count as one.
 */
async function getUniquePaymentMethod(): Promise<TxnPaymentMethod[]> {
  const accounts = await database.read(async (db) => [
    // Only outgoing payments name the kind of account, so they take precedence.
    ...(await accountsOf(db, payer, entryType.debit, Transaction.paymentMethodType)),
    ...(await accountsOf(db, payee, entryType.credit, sql`'SAVINGS'`)),
  ]);
  return firstOfEach(accounts, ({ bankName, maskNumber }) => `${bankName}-${maskNumber.slice(-2)}`);
}

async function accountsOf(
  db: DatabaseReader,
  { bankName, maskedNumber, bankCode }: typeof payer | typeof payee,
  type: entryType,
  method: SQLWrapper,
): Promise<TxnPaymentMethod[]> {
  const lastTwo = sql`substr(${maskedNumber}, -2)`;
  const isAccount = and(ne(bankName, ''), sql`${lastTwo} GLOB '[0-9][0-9]'`);
  const rows = await db
    .select({
      // In a query with `min`, SQLite takes the other columns from the row with the minimum.
      firstId: min(Transaction.id),
      maskNumber: sql<string>`substr(${maskedNumber}, -4)`,
      method: sql<string>`coalesce(${method}, '')`,
      bankCode: sql<string>`coalesce(${bankCode}, '')`,
      bankName: sql<string>`${bankName}`,
    })
    .from(Transaction)
    .where(and(eq(Transaction.entryType, type), isAccount))
    .groupBy(bankName, lastTwo);
  return rows.map(({ firstId: _, ...account }) => account);
}

/** This stays far below the number of values that SQLite accepts in one statement. */
const ROWS_AT_ONCE = 500;

/**
 * Stores transactions from the server, either all or none. If one occurs twice, its first record
 * counts. Returns undefined if the user has left before the write.
 */
async function writeTransactionsToDb(
  items: readonly TxnDetailsItem[],
): Promise<TxnBatchWriteResult | undefined> {
  const identified = items.filter(({ transactionId }) => textOf(transactionId));
  const rows = firstOfEach(identified, ({ transactionId }) => transactionId).map(
    assignTransactionProperties,
  );
  return writeForUser(async (db) => {
    let tasksTobeUpdated = 0;
    for (let start = 0; start < rows.length; start += ROWS_AT_ONCE) {
      tasksTobeUpdated += await upsert(db, rows.slice(start, start + ROWS_AT_ONCE));
    }
    return {
      txnListCount: await db.$count(Transaction),
      tasksTobeUpdated,
      tasksToCreate: rows.length - tasksTobeUpdated,
    };
  });
}

/** Returns how many of the rows were in the table before. */
async function upsert(
  db: DatabaseWriter,
  rows: ReturnType<typeof assignTransactionProperties>[],
): Promise<number> {
  const ids = rows.map(({ id }) => id);
  const known = await db.$count(Transaction, inArray(Transaction.id, ids));
  await db
    .insert(Transaction)
    .values(rows)
    .onConflictDoUpdate({ target: Transaction.id, set: allAsGiven });
  return known;
}

/** Every column takes the new value, even if that is null. */
const allAsGiven = Object.fromEntries(
  Object.entries(getTableColumns(Transaction))
    .filter(([field]) => field !== 'id')
    .map(([field, { name }]) => [field, sql`excluded.${sql.identifier(name)}`]),
);

function firstOfEach<Item>(items: readonly Item[], keyOf: (item: Item) => string): Item[] {
  const seen = new Map<string, Item>();
  for (const item of items) {
    const key = keyOf(item);
    if (!seen.has(key)) {
      seen.set(key, item);
    }
  }
  return [...seen.values()];
}
