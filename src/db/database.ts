import type { BatchItem } from 'drizzle-orm/batch';
import type { SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import { createTurns, limitWait } from '@/platform/async';
import { openSqlite } from './openSqlite';
import type { Store } from './openStore';

/**
 * The app's one database. The first page waits for it, so the code that opens the file comes with
 * the start. The tables in `./tables` bring the query library along, so whatever imports them is
 * itself loaded on first use.
 */
export const database = createDatabase(async () => {
  const [file, { openStore }] = await Promise.all([openSqlite(), import('./openStore')]);
  return openStore(file);
});

const LONGEST_WAIT_MS = 10_000;
const STUCK =
  'A read has waited ten seconds for one write. The body of a write reads by its own `db` only.';

/** What a read may do: `db.select().from(Page).where(eq(Page.url, url))`. */
export type DatabaseReader = Pick<SqliteRemoteDatabase, 'select' | 'selectDistinct' | '$count'>;

/** A prepared insert, update or delete: it runs when it is awaited or in a batch. */
type DatabaseChange = BatchItem<'sqlite'>;

/** What a write may do. */
export interface DatabaseWriter
  extends DatabaseReader, Pick<SqliteRemoteDatabase, 'insert' | 'update' | 'delete'> {
  /** Applies the changes in their order: all of them or none. */
  batch(changes: readonly DatabaseChange[]): Promise<unknown>;
}

/** A read that hasn't run yet: `read` runs it once, `liveQuery` observes it. */
export type DatabaseQuery<Result> = (db: DatabaseReader) => PromiseLike<Result>;

/**
 * Reads and writes take turns in the order in which they were asked for. So the body of a write
 * must use its own `db` only, also to read: a read or write of the whole database would wait for
 * the end of the body, and all others behind it. Such a read fails after ten seconds.
 */
export interface Database {
  /** Starts to open the store ahead of its first use. */
  open(): void;

  read<Result>(query: DatabaseQuery<Result>): Promise<Result>;

  /**
   * Runs the body as one transaction. It may wait for other things, and sees its own work. When
   * it throws, its work is undone and the promise rejects.
   */
  write<Result>(body: (db: DatabaseWriter) => Promise<Result>): Promise<Result>;

  /**
   * Delivers the result of a read now, and anew after each write that changes it. Returns the
   * function that ends the deliveries.
   */
  liveQuery<Result>(
    query: DatabaseQuery<Result>,
    onResult: (result: Result) => void,
    onError: (error: unknown) => void,
  ): () => void;

  /** Native modules write into the same file, unheard: after their work live queries read again. */
  refreshLiveQueries(): void;
}

/** Opens the store when it is first needed. If that fails, each operation rejects. */
export function createDatabase(openStore: () => Promise<Store>): Database {
  const takeTurn = createTurns();
  const inTurn = <Result>(step: () => Promise<Result>) => takeTurn(step).catch(failInShort);
  const liveQueries = createLiveQueries(readInTurn);
  let store: Promise<Store> | undefined;
  let lastWrite: Promise<unknown> = Promise.resolve();
  /** The reads whose turn hasn't come; each is told of the writes that it waits for. */
  const waitingReads = new Set<(write: Promise<unknown>) => void>();

  function opened(): Promise<Store> {
    store ??= openStore().catch((error: unknown) => {
      console.log('DB Setup Failed');
      throw error;
    });
    return store;
  }

  function readInTurn<Result>(query: DatabaseQuery<Result>): Promise<Result> {
    return inTurn(async () => query((await opened()).db));
  }

  /** However many writes are before it, none may take too long. */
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
    refreshLiveQueries: liveQueries.refresh,
  };
}

/**
 * The query library's errors quote their statement with all its values, which are the user's. Failures
 * are reported, so only what SQLite itself said is passed on.
 */
function failInShort(error: unknown): never {
  throw error instanceof Error && 'params' in error ? error.cause : error;
}

/**
 * Each query runs at its start and at each `refresh`, which follows a write. Relies on reads that end
 * in the order in which they were asked for.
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
