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
import { assignTransactionProperties } from '@/db/assignTransactionProperties';
import { entryType, txnStatus } from '@/db/columns';
import { database, type DatabaseReader, type DatabaseWriter } from '@/db/database';
import { orReport, writeForUser } from '@/db/syncedEntries';
import { Transaction } from '@/db/tables';
import type { TxnDetailsItem } from '@/network/wire/dataSync';
import { textOf } from '@/platform/json';

/** An account that the user has paid from or got money on. */
export interface TxnPaymentMethod {
  /** The last four characters of its masked number. */
  maskNumber: string;
  method: string;
  bankCode: string;
  bankName: string;
}

export interface TxnBatchWriteResult {
  /** How many the ledger holds now. */
  txnListCount: number;
  tasksTobeUpdated: number;
  tasksToCreate: number;
}

/** The user's ledger on this phone. */
export const TransactionRepository = {
  /** All with one other party, newest first. */
  getTransactionByVpaORMobileNumber: (vpa: string, mobile?: string) =>
    database.read((db) =>
      db
        .select()
        .from(Transaction)
        .where(isWithPayee(vpa, mobile))
        .orderBy(desc(Transaction.epochTimestamp), desc(Transaction.id)),
    ),

  /** Those whose outcome is still open. */
  getPendingOrReqTransactionsIDFromDb: async (): Promise<string[]> => {
    const isOpen = inArray(Transaction.status, [txnStatus.pending, txnStatus.requested]);
    const rows = await database.read((db) =>
      db.select({ id: Transaction.id }).from(Transaction).where(isOpen),
    );
    return rows.map(({ id }) => id);
  },

  /** How many name no UPI address. */
  getNullVpaTxnCounts: (): Promise<number> =>
    countWithout(Transaction.payerVpa, Transaction.payeeVpa),

  /** How many name no bank. */
  getTransactionWithNullPayerPayeeBank: (): Promise<number> =>
    countWithout(Transaction.payerBankName, Transaction.payeeBankName),

  getUniquePaymentMethod,
  writeTransactionsToDb,

  /** A failure is reported: the user may give the UPI ID up whatever becomes of the rows. */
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

/** The payments between the user and one other party. */
export function isWithPayee(vpa: string, mobile?: string): SQL | undefined {
  return or(
    eq(Transaction.payerVpa, vpa),
    eq(Transaction.payeeVpa, vpa),
    mobile ? eq(Transaction.payeeContactNumber, mobile) : undefined,
  );
}

/** The two sides of a payment, each with its account. */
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

/** The user's accounts as the ledger knows them, one for each bank and last two digits. */
async function getUniquePaymentMethod(): Promise<TxnPaymentMethod[]> {
  const accounts = await database.read(async (db) => [
    // Only money that went out tells what kind of account it is, so that comes first.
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
      // Beside a minimum, SQLite gives the other columns of the same row.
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

/** Far below the number of values that SQLite takes in one statement. */
const ROWS_AT_ONCE = 500;

/**
 * Takes in what the server says of transactions, all of it or nothing. Of one that is named twice the
 * first counts. Gives nothing when the user has left before it could be written.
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

/** Returns how many of the rows were there before. */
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

/** Every column takes the new value, also where that is none. */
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
