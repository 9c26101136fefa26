import { and, eq, gte, like, ne, or, sql, type SQL } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { entryType, PaymentSource, SELF_PAY } from '@/db/columns';
import { Transaction } from '@/db/tables';
import type { BankAndMaskNumber, FilterQuery } from '../ledgerFilters';
import { payee, payer } from '../TransactionRepository';

/** Which payments text and filters find; of recharges alone with the source "BILLS". */
export function searchCondition(
  text: string,
  filters?: FilterQuery,
  source?: string,
): SQL | undefined {
  return and(
    source === PaymentSource.BILLS ? eq(Transaction.paymentSource, source) : undefined,
    ...(filters ? filterConditions(filters) : []),
    text === '' ? undefined : filters ? isFoundWithin(text) : isFound(text),
  );
}

/** A number is looked for as it was typed, also with a blank behind it. */
const isNumber = (text: string) => !Number.isNaN(Number(text));

/** "%" and "_" in the text stand for any characters. */
function isFound(text: string): SQL | undefined {
  return isNumber(text)
    ? or(like(Transaction.payeeContactNumber, `%${text}%`), isNamed(text))
    : isNamed(text.trim());
}

function isNamed(text: string): SQL | undefined {
  const { small, fold } = ignoringCase(text);
  const isLike = (name: SQLiteColumn) => like(fold(name), `%${small}%`);
  return or(
    and(like(Transaction.entryType, `%${entryType.credit}%`), isLike(Transaction.payerName)),
    and(like(Transaction.entryType, `%${entryType.debit}%`), isLike(Transaction.payeeName)),
  );
}

/** Among filtered payments each word of a name counts by itself. */
function isFoundWithin(text: string): SQL | undefined {
  if (isNumber(text)) {
    const hasText = (column: SQLiteColumn) => contains(column, text);
    return or(hasText(Transaction.payeeContactNumber), otherParty(hasText));
  }
  const words = text.trim().split(' ');
  return otherParty((name) => and(ne(name, ''), ...words.map((word) => hasWord(name, word))));
}

function hasWord(name: SQLiteColumn, word: string): SQL {
  const { small, fold } = ignoringCase(word);
  return contains(fold(name), small);
}

/**
 * The text in small letters, and what makes a name comparable with it. SQLite changes the case of A to
 * Z alone, so the other letters of the text are replaced one by one.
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

/** What holds for the payer's name where money came in, and for the payee's where it went out. */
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

/** The user's own account is the payee's when money came in and the payer's when it went out. */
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
