import { and, eq, gte, like, ne, or, sql, type SQL } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { entryType, PaymentSource, SELF_PAY } from '@/db/columns';
import { Transaction } from '@/db/tables';
import { digitsToFind } from '@/platform/text/numbers';
import type { BankAndMaskNumber, FilterQuery } from '../ledgerFilters';
import { payee, payer } from '../TransactionRepository';

/**
 * Returns the condition for payments that match the text and the filters. With the source "BILLS",
 * only recharges match.
 */
export function searchCondition(
  typed: string,
  filters?: FilterQuery,
  source?: string,
): SQL | undefined {
  const text = typed.trim();
  return and(
    source === PaymentSource.BILLS ? eq(Transaction.paymentSource, source) : undefined,
    ...(filters ? filterConditions(filters) : []),
    text === '' ? undefined : filters ? isFoundWithin(text) : isFound(text),
  );
}

const isFound = (text: string) => or(hasNumber(text), isNamed(text));

function hasNumber(text: string): SQL | undefined {
  const digits = digitsToFind(text);
  return digits === undefined ? undefined : contains(Transaction.payeeContactNumber, digits);
}

/** "%" and "_" in the text match any characters. */
function isNamed(text: string): SQL | undefined {
  const { small, fold } = ignoringCase(text);
  const isLike = (name: SQLiteColumn) => like(fold(name), `%${small}%`);
  return or(
    and(like(Transaction.entryType, `%${entryType.credit}%`), isLike(Transaction.payerName)),
    and(like(Transaction.entryType, `%${entryType.debit}%`), isLike(Transaction.payeeName)),
  );
}

/** While filters are active, the words of a name may be typed in any order. */
function isFoundWithin(text: string): SQL | undefined {
  const words = text.split(/\s+/);
  return or(
    hasNumber(text),
    otherParty((name) => and(ne(name, ''), ...words.map((word) => hasWord(name, word)))),
  );
}

function hasWord(name: SQLiteColumn, word: string): SQL {
  const { small, fold } = ignoringCase(word);
  return contains(fold(name), small);
}

/**
 * Helps to find a text in names, whether they are written with capital letters or not. `small` is
 * the text in small letters, and `fold` returns the SQL that converts a name to small letters too.
 * SQLite's own function only knows the letters A to Z. So the SQL also replaces each other letter
 * that the text contains, such as "É".
 */
function ignoringCase(text: string) {
  const letters = [...new Set(text.match(/[\u0080-\u{10FFFF}]/gu))];
  const pairs = letters.map((letter) => [letter.toUpperCase(), letter.toLowerCase()] as const);
  return {
    small: Array.from(text, (letter) => letter.toLowerCase()).join(''),
    fold: (name: SQLiteColumn): SQL =>
      pairs
        .filter(([capital, small]) => capital !== small)
        .reduce(
          (folded, [capital, small]) => sql`replace(${folded}, ${capital}, ${small})`,
          sql`lower(${name})`,
        ),
  };
}

/** Applies the condition to the payer of incoming payments and to the payee of outgoing ones. */
function otherParty(condition: (name: SQLiteColumn) => SQL | undefined): SQL | undefined {
  return or(
    and(eq(Transaction.entryType, entryType.credit), condition(Transaction.payerName)),
    and(eq(Transaction.entryType, entryType.debit), condition(Transaction.payeeName)),
  );
}

function filterConditions(filters: FilterQuery): (SQL | undefined)[] {
  const { status = [], bankAndMaskNumberArray: accounts = [], dateRange } = filters;
  return [
    or(...status.map((text) => contains(Transaction.status, text))),
    filters.rewards ? sql`${Transaction.rewardsCashback} NOT IN (0, '')` : undefined,
    filters.isSelfPay ? eq(Transaction.payeeName, SELF_PAY) : undefined,
    or(...accounts.map((account) => isOnAccount(account, filters.entryType))),
    filters.entryType ? eq(Transaction.entryType, filters.entryType) : undefined,
    dateRange === undefined ? undefined : gte(Transaction.epochTimestamp, dateRange),
  ];
}

/** The user's account is the payee's in incoming payments, and the payer's in outgoing ones. */
function isOnAccount(
  { bankName, maskAccountNumber }: BankAndMaskNumber,
  type: entryType | undefined,
): SQL | undefined {
  const isOn = (side: typeof payer | typeof payee) =>
    and(
      sql`substr(${side.maskedNumber}, -2) = ${maskAccountNumber.slice(-2)}`,
      eq(side.bankName, bankName),
    );
  return or(
    type === entryType.debit ? undefined : isOn(payee),
    type === entryType.credit ? undefined : isOn(payer),
  );
}

function contains(text: SQLiteColumn | SQL, part: string): SQL {
  return sql`instr(${text}, ${part}) > 0`;
}
