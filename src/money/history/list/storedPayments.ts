import { and, count, desc, gt, gte, lt, or, sql, type SQL } from 'drizzle-orm';
import { database, type DatabaseReader } from '@/db/database';
import { Transaction } from '@/db/tables';
import { isSameData } from '@/platform/json';
import { historyColumns, toHistoryRow, type HistoryRow } from './HistoryRow';

/** A growing part of the stored payments, from the newest one down. Those without a time are left out. */
export interface StoredPayments {
  /** The same object until something changes. */
  getView: () => StoredPaymentsView;
  subscribe: (listener: () => void) => () => void;
  /**
   * Reads the next ones behind the last row, or the first ones, unless that is under way. A page of
   * them, or as many as given: ten times as many take hardly longer.
   */
  readOn: (count?: number) => void;
  /** Begins anew with the first page, in whose place the present rows stand until it is read. */
  reload: () => void;
  /**
   * Keeps all rows true to the table until the returned function is called. A list that has reached
   * the table's end reads on when more comes there.
   */
  follow: () => () => void;
  /** An open payment has changed. */
  put: (row: HistoryRow) => void;
}

export interface StoredPaymentsView {
  /** Newest first, each payment once. */
  rows: readonly HistoryRow[];
  /** The table may hold others below them: also true until it has been read. */
  hasMoreStored: boolean;
}

/** How many a list reads at once that scrolls fast. */
export const ROWS_AHEAD = 200;

interface Options {
  /** Which payments; all without it. */
  condition?: SQL;
  pageSize: number;
  onFailure: (error: unknown) => void;
  /** Told of the rows of each read before they are shown, and of why they were read. */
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

  /** All that changes the rows happens in the database's own turns, so no write comes in between. */
  function readPage(isAnew: boolean, size = pageSize): void {
    isReading = true;
    database
      .read(async (db) => {
        const page = await table.readBelow(db, isAnew ? undefined : view.rows.at(-1), size);
        isReading = false;
        onRead?.(page, isAnew || view.rows.length === 0 ? 'FIRST_PAGE' : 'NEXT_PAGE');
        show({
          rows: isAnew ? page : [...view.rows, ...page],
          hasMoreStored: page.length === size,
        });
      })
      .catch((error: unknown) => {
        isReading = false;
        onFailure(error);
      });
  }

  /** Where the list and the table part, it reads until they agree. */
  async function makeTrue(db: DatabaseReader): Promise<void> {
    const before = view;
    // Most come on top.
    let start = (await table.agrees(db, view)) ? undefined : 0;
    while (start !== undefined) {
      const page = await table.readBelow(db, view.rows[start - 1]);
      onRead?.(page, 'CHANGE');
      view = withPage(view, start, page, pageSize);
      const isEnd = page.length < pageSize;
      start = isEnd ? undefined : await table.findGap(db, view, start + pageSize);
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
    readOn: (count) => {
      if (!isReading) {
        readPage(false, count);
      }
    },
    reload: () => readPage(true),
    follow: () => database.liveQuery(makeTrue, () => undefined, onFailure),
    put: (row) => {
      const rows = view.rows.map((held) =>
        // Where it has got another time, it moves with the next look at the table.
        held.id === row.id ? { ...row, epochTimestamp: held.epochTimestamp } : held,
      );
      show({ ...view, rows });
    },
  };
}

/** The page takes the place of all rows from the given one on down to its own last payment. */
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
  // A row that is the same object isn't drawn again.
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
  const [one, two] = [placeOf(row), placeOf(other)];
  return one.time < two.time || (one.time === two.time && one.id < two.id);
}

const placeOf = (row: HistoryRow) => ({ time: row.epochTimestamp ?? 0, id: row.id ?? '' });

/** Texts sort above all numbers: one in place of a time isn't to stand on top for ever. */
const END_OF_TIME = 8.64e15;
const aboveAll: HistoryRow = { epochTimestamp: END_OF_TIME };

const { id, epochTimestamp } = Transaction;

function createTableReader(condition: SQL | undefined, pageSize: number) {
  // The "+" has SQLite go down the index on the time and stop after a page. By an index on what the
  // condition names it would read and sort all that match, for each page.
  const isMeant = and(gt(epochTimestamp, 0), condition && sql`+(${condition})`);

  /** A page begins behind a payment, not behind a number of them: however far down, it costs the same. */
  async function readBelow(
    db: DatabaseReader,
    row = aboveAll,
    size = pageSize,
  ): Promise<HistoryRow[]> {
    const above = placeOf(row);
    const rows = await db
      .select(historyColumns)
      .from(Transaction)
      .where(and(sql`(${epochTimestamp}, ${id}) < (${above.time}, ${above.id})`, isMeant))
      .orderBy(desc(epochTimestamp), desc(id))
      .limit(size);
    return rows.map(toHistoryRow);
  }

  /** Whether the table has just these, down to the last of them or to its own end. */
  async function agrees(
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
          isMeant,
        ),
      );
    return found?.count === rows.length && found.checksum === checksumOf(rows);
  }

  /** Behind how many rows something is missing or too much. The first ones are known to be right. */
  async function findGap(
    db: DatabaseReader,
    view: StoredPaymentsView,
    known: number,
  ): Promise<number | undefined> {
    if (await agrees(db, view)) {
      return undefined;
    }
    let right = known;
    let wrong = view.hasMoreStored ? view.rows.length : view.rows.length + 1;
    while (wrong - right > 1) {
      const middle = Math.floor((right + wrong) / 2);
      if (await agrees(db, { rows: view.rows.slice(0, middle), hasMoreStored: true })) {
        right = middle;
      } else {
        wrong = middle;
      }
    }
    return right;
  }

  return { readBelow, agrees, findGap };
}

/** Reads the id only where the time doesn't decide. */
function isDownTo(row = aboveAll): SQL | undefined {
  const last = placeOf(row);
  return and(gte(epochTimestamp, last.time), or(gt(epochTimestamp, last.time), gte(id, last.id)));
}

/** The number alone doesn't tell of a payment that has moved in time, or come as another went. */
function checksumOf(rows: readonly HistoryRow[]): number {
  return rows.reduce((sum, row) => sum + (Math.trunc(row.epochTimestamp ?? 0) % MODULUS), 0);
}

const MODULUS = 1_000_003;
