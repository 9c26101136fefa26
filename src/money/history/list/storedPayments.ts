import { and, count, desc, gt, gte, lt, or, sql, type SQL } from 'drizzle-orm';
import { database, type DatabaseReader } from '@/db/database';
import { Transaction } from '@/db/tables';
import { isSameData } from '@/platform/json';
import { historyColumns, toHistoryRow, type HistoryRow } from './HistoryRow';

/**
 * A list of stored payments, which starts with the newest one and grows downwards. Payments without
 * a time are left out.
 */
export interface StoredPayments {
  /** Returns the same object until something changes. */
  getView: () => StoredPaymentsView;
  subscribe: (listener: () => void) => () => void;
  /**
   * Reads the payments that follow the last row, or the first ones. Does nothing while such a read
   * is running. Reads one page unless a count is given: ten times as many rows take hardly longer.
   */
  readMore: (count?: number) => void;
  /** Starts again with the first page. The current rows stay until that page has been read. */
  reload: () => void;
  /**
   * Updates the rows whenever the table changes, until the returned function is called. A list that
   * has reached the end of the table also shows payments that are added there.
   */
  follow: () => () => void;
  /** Replaces the row of an open payment that has changed. */
  put: (row: HistoryRow) => void;
}

export interface StoredPaymentsView {
  /** Sorted from newest to oldest. Each payment occurs once. */
  rows: readonly HistoryRow[];
  /** Whether the table may contain older payments. This is true until the table has been read. */
  hasMoreStored: boolean;
}

/** The number of rows to read at once for a list that may be scrolled fast. */
export const ROWS_AHEAD = 200;

interface Options {
  /** Selects the payments. Without it, the list contains all of them. */
  condition?: SQL;
  pageSize: number;
  onFailure: (error: unknown) => void;
  /** Receives the rows of each read before they are shown, and the reason for the read. */
  onRead?: (rows: readonly HistoryRow[], why: ReasonToRead) => void;
}

export type ReasonToRead = 'FIRST_PAGE' | 'NEXT_PAGE' | 'CHANGE';

export function createStoredPayments({
  condition,
  pageSize,
  onFailure,
  onRead,
}: Options): StoredPayments {
  const table = createTableReader(condition, pageSize);
  const listeners = new Set<() => void>();
  let view: StoredPaymentsView = { rows: [], hasMoreStored: true };
  let isReading = false;

  function show(next: StoredPaymentsView): void {
    view = next;
    listeners.forEach((listener) => listener());
  }

  /**
   * Changes the rows while the read has its turn in the database, so no write can come in between.
   */
  function readPage(isReload: boolean, size = pageSize): void {
    isReading = true;
    database
      .read(async (db) => {
        const page = await table.readBelow(db, isReload ? undefined : view.rows.at(-1), size);
        isReading = false;
        onRead?.(page, isReload || view.rows.length === 0 ? 'FIRST_PAGE' : 'NEXT_PAGE');
        show({
          rows: isReload ? page : [...view.rows, ...page],
          hasMoreStored: page.length === size,
        });
      })
      .catch((error: unknown) => {
        isReading = false;
        onFailure(error);
      });
  }

  /** Reads pages until the rows match the table. */
  async function syncWithTable(db: DatabaseReader): Promise<void> {
    const before = view;
    // New payments are mostly the newest ones, so this starts at the top.
    let start = (await table.matchesTable(db, view)) ? undefined : 0;
    while (start !== undefined) {
      const page = await table.readBelow(db, view.rows[start - 1]);
      onRead?.(page, 'CHANGE');
      view = withPage(view, start, page, pageSize);
      const isEnd = page.length < pageSize;
      start = isEnd ? undefined : await table.findMismatch(db, view, start + pageSize);
    }
    if (view !== before) {
      show(view);
    }
  }

  return {
    getView: () => view,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    readMore: (count) => {
      if (!isReading) {
        readPage(false, count);
      }
    },
    reload: () => readPage(true),
    follow: () => database.liveQuery(syncWithTable, () => undefined, onFailure),
    put: (row) => {
      const rows = view.rows.map((held) =>
        // If the time has changed, the row must move. `syncWithTable` does that.
        held.id === row.id ? { ...row, epochTimestamp: held.epochTimestamp } : held,
      );
      show({ ...view, rows });
    },
  };
}

/** Replaces the rows from index `start` down to the last payment of the page. */
function withPage(
  { rows, hasMoreStored }: StoredPaymentsView,
  start: number,
  page: readonly HistoryRow[],
  pageSize: number,
): StoredPaymentsView {
  const last = page.at(-1);
  const isEnd = page.length < pageSize;
  const outdated = new Map(rows.slice(start).map((row) => [row.id, row]));
  const below = isEnd || !last ? [] : rows.slice(start).filter((row) => isBelow(row, last));
  // Rows that haven't changed stay the same objects, so that they aren't rendered again.
  const read = page.map((row) => {
    const held = outdated.get(row.id);
    return held && isSameData(held, row) ? held : row;
  });
  return {
    rows: [...rows.slice(0, start), ...read, ...below],
    hasMoreStored: !isEnd && (below.length === 0 || hasMoreStored),
  };
}

function isBelow(row: HistoryRow, other: HistoryRow): boolean {
  const [one, two] = [sortKeyOf(row), sortKeyOf(other)];
  return one.time < two.time || (one.time === two.time && one.id < two.id);
}

const sortKeyOf = (row: HistoryRow) => ({ time: row.epochTimestamp ?? 0, id: row.id ?? '' });

/**
 * The latest valid time. SQLite sorts texts above all numbers, so without this limit a payment with
 * a text as its time would stay on top for ever.
 */
const END_OF_TIME = 8.64e15;
const aboveAll: HistoryRow = { epochTimestamp: END_OF_TIME };

const { id, epochTimestamp } = Transaction;

function createTableReader(condition: SQL | undefined, pageSize: number) {
  // The "+" keeps SQLite from using an index on the columns of the condition. With such an index,
  // it would read and sort all matches for each page. With the index on the time, it stops after a
  // page.
  const isIncluded = and(gt(epochTimestamp, 0), condition && sql`+(${condition})`);

  /**
   * Reads the payments below a row. Since a page starts at a row, not at an offset, reading far
   * down is as fast as at the top.
   */
  async function readBelow(
    db: DatabaseReader,
    row = aboveAll,
    size = pageSize,
  ): Promise<HistoryRow[]> {
    const above = sortKeyOf(row);
    const rows = await db
      .select(historyColumns)
      .from(Transaction)
      .where(and(sql`(${epochTimestamp}, ${id}) < (${above.time}, ${above.id})`, isIncluded))
      .orderBy(desc(epochTimestamp), desc(id))
      .limit(size);
    return rows.map(toHistoryRow);
  }

  /**
   * Whether the table contains exactly these rows. If the list goes to the end of the table, the
   * whole table is compared, or else only the part down to the last row.
   */
  async function matchesTable(
    db: DatabaseReader,
    { rows, hasMoreStored }: StoredPaymentsView,
  ): Promise<boolean> {
    const [found] = await db
      .select({ count: count(), checksum: sql<number>`total(${epochTimestamp} % ${MODULUS})` })
      .from(Transaction)
      .where(
        and(
          lt(epochTimestamp, END_OF_TIME),
          hasMoreStored ? isDownTo(rows.at(-1)) : undefined,
          isIncluded,
        ),
      );
    return found?.count === rows.length && found.checksum === checksumOf(rows);
  }

  /**
   * Returns the index from which on the rows differ from the table, or undefined if they match. The
   * first `known` rows are known to match.
   */
  async function findMismatch(
    db: DatabaseReader,
    view: StoredPaymentsView,
    known: number,
  ): Promise<number | undefined> {
    if (await matchesTable(db, view)) {
      return undefined;
    }
    let matching = known;
    let differing = view.hasMoreStored ? view.rows.length : view.rows.length + 1;
    while (differing - matching > 1) {
      const middle = Math.floor((matching + differing) / 2);
      if (await matchesTable(db, { rows: view.rows.slice(0, middle), hasMoreStored: true })) {
        matching = middle;
      } else {
        differing = middle;
      }
    }
    return matching;
  }

  return { readBelow, matchesTable, findMismatch };
}

/** The condition for payments down to this row. Ids are only compared if the times are equal. */
function isDownTo(row = aboveAll): SQL | undefined {
  const last = sortKeyOf(row);
  return and(gte(epochTimestamp, last.time), or(gt(epochTimestamp, last.time), gte(id, last.id)));
}

/**
 * The number of rows alone doesn't reveal that a payment has another time, or that one was added
 * and another deleted.
 */
function checksumOf(rows: readonly HistoryRow[]): number {
  return rows.reduce((sum, row) => sum + (Math.trunc(row.epochTimestamp ?? 0) % MODULUS), 0);
}

const MODULUS = 1_000_003;
