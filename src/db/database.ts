import type { BatchItem } from 'drizzle-orm/batch';
import type { SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import { createTurns, limitWait } from '@/platform/async';
import { deleteSqlite, openSqlite } from './openSqlite';
import type { Store } from './openStore';
import { isDamage } from './sqliteFile';

/**
 * The app's only database. The first page waits for it, so the code that opens the file is loaded
 * at the start. The tables in `./tables` import the query library, so modules that use them must be
 * imported dynamically.
 */
export const database = createDatabase(async () => {
  const [file, { openStore }] = await Promise.all([openSqlite(), import('./openStore')]);
  return openStore(file);
}, deleteSqlite);

const LONGEST_WAIT_MS = 10_000;
const STUCK =
  'A read has waited ten seconds for one write. The body of a write reads by its own `db` only.';

/** The queries that a read may run: `db.select().from(Page).where(eq(Page.url, url))`. */
export type DatabaseReader = Pick<SqliteRemoteDatabase, 'select' | 'selectDistinct' | '$count'>;

/** A prepared insert, update or delete. It runs when it is awaited, or as part of a batch. */
type DatabaseChange = BatchItem<'sqlite'>;

/** The queries that a write may run. */
export interface DatabaseWriter
  extends DatabaseReader, Pick<SqliteRemoteDatabase, 'insert' | 'update' | 'delete'> {
  /** Applies the changes in this order. If one fails, none is applied. */
  batch(changes: readonly DatabaseChange[]): Promise<unknown>;
}

/** A read that hasn't run yet: `read` runs it once, `liveQuery` observes it. */
export type DatabaseQuery<Result> = (db: DatabaseReader) => PromiseLike<Result>;

/**
 * Reads and writes run one after the other, in the order of their calls. The body of a write must
 * therefore use only its own `db`, even to read. If it called the database itself, that call would
 * wait for the end of the body, and all later calls would wait, too. Such a read fails after ten
 * seconds.
 */
export interface Database {
  /** Starts to open the store before its first use. */
  open(): void;

  read<Result>(query: DatabaseQuery<Result>): Promise<Result>;

  /**
   * Runs the body as one transaction. The body may wait for other work, and its reads include its
   * own changes. If it throws, its changes are undone and the promise rejects.
   */
  write<Result>(body: (db: DatabaseWriter) => Promise<Result>): Promise<Result>;

  /**
   * Delivers the result of a read at once, and again after each write that changes it. The returned
   * function ends this.
   */
  liveQuery<Result>(
    query: DatabaseQuery<Result>,
    onResult: (result: Result) => void,
    onError: (error: unknown) => void,
  ): () => void;
}

/**
 * Opens the store when it is first needed. If that fails, the waiting operations reject, and the
 * next one tries again: in a browser, a page that was just left may still hold the file for a
 * moment.
 *
 * A damaged file is replaced by an empty one, since everything in it can be fetched again.
 */
export function createDatabase(
  openStore: () => Promise<Store>,
  deleteFile: () => Promise<unknown>,
): Database {
  const takeTurn = createTurns();
  const liveQueries = createLiveQueries(readInTurn);
  let store: Promise<Store> | undefined;
  let lastWrite: Promise<unknown> = Promise.resolve();
  /** The reads that are still waiting for their turn. Each is told which writes it waits for. */
  const waitingReads = new Set<(write: Promise<unknown>) => void>();
  let wasReplaced = false;

  function inTurn<Result>(step: () => Promise<Result>): Promise<Result> {
    return takeTurn(() =>
      step().catch((error: unknown) => {
        const reason = withoutQueryValues(error);
        if (mustReplaceFile(reason)) {
          store = startToOpen(replaceFile());
          // If this fails, the next operation tries to open the file again.
          store.catch(() => undefined);
        }
        throw reason;
      }),
    );
  }

  /**
   * Whether the error says that the file is damaged. Broken storage may damage each new file, so the
   * file is replaced only once.
   */
  function mustReplaceFile(error: unknown): boolean {
    if (wasReplaced || !isDamage(error)) {
      return false;
    }
    wasReplaced = true;
    return true;
  }

  const replaceFile = () => deleteFile().then(openStore);

  /** Opens the file, and replaces it if it is damaged. */
  const openFile = () =>
    openStore().catch((error: unknown) => {
      if (mustReplaceFile(error)) {
        return replaceFile();
      }
      throw error;
    });

  function opened(): Promise<Store> {
    store ??= startToOpen(openFile());
    return store;
  }

  /**
   * Operations also reject while opening takes too long. It isn't started a second time meanwhile,
   * because both could change the tables at once.
   */
  function startToOpen(opening: Promise<Store>): Promise<Store> {
    opening.then(
      () => {
        store = opening;
        // Live queries that have failed before get their result now.
        liveQueries.refresh();
      },
      () => {
        store = undefined;
      },
    );
    return limitWait(opening, LONGEST_WAIT_MS).catch((error: unknown) => {
      console.log('DB Setup Failed');
      throw error;
    });
  }

  function readInTurn<Result>(query: DatabaseQuery<Result>): Promise<Result> {
    return inTurn(async () => query((await opened()).db));
  }

  /** A read can wait for any number of writes, but it fails if a single one takes too long. */
  function read<Result>(query: DatabaseQuery<Result>): Promise<Result> {
    return new Promise((resolve, reject) => {
      const waitFor = (write: Promise<unknown>) => {
        limitWait(write, LONGEST_WAIT_MS).catch(() => reject(new Error(STUCK)));
      };
      waitFor(lastWrite);
      waitingReads.add(waitFor);
      void readInTurn(query)
        .then(resolve, reject)
        .finally(() => waitingReads.delete(waitFor));
    });
  }

  async function write<Result>(body: (db: DatabaseWriter) => Promise<Result>): Promise<Result> {
    const result = await inTurn(async () => {
      const file = await opened();
      const work = file.transaction(body);
      lastWrite = work.catch(() => undefined);
      waitingReads.forEach((waitFor) => waitFor(lastWrite));
      return work;
    });
    liveQueries.refresh();
    return result;
  }

  const open = () => void opened().catch(() => undefined);

  return {
    open,
    read,
    write,
    liveQuery: liveQueries.start,
  };
}

/**
 * Errors of the query library contain the statement with all its values, which are the user's data.
 * Failures are reported, so only the error of SQLite itself is passed on.
 */
const withoutQueryValues = (error: unknown): unknown =>
  error instanceof Error && 'params' in error ? error.cause : error;

/**
 * Runs each query at its start and at each `refresh`, which follows a write. This relies on reads
 * ending in the order in which they were started.
 */
function createLiveQueries(read: Database['read']) {
  const running = new Set<() => void>();

  function start<Result>(
    query: DatabaseQuery<Result>,
    onResult: (result: Result) => void,
    onError: (error: unknown) => void,
  ): () => void {
    let delivered: string | undefined | null = null;
    let isWaiting = false;

    function refresh(): void {
      if (isWaiting) {
        return;
      }
      isWaiting = true;
      void read((db) => {
        isWaiting = false;
        return query(db);
      }).then(deliver, fail);
    }

    function deliver(result: Result): void {
      const content = JSON.stringify(result);
      if (running.has(refresh) && content !== delivered) {
        delivered = content;
        onResult(result);
      }
    }

    function fail(error: unknown): void {
      // If the store couldn't be opened, the query hasn't run.
      isWaiting = false;
      if (running.has(refresh)) {
        onError(error);
      }
    }

    running.add(refresh);
    refresh();
    return () => running.delete(refresh);
  }

  return { start, refresh: () => running.forEach((refresh) => refresh()) };
}
