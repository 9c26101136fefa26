import type { BatchItem } from 'drizzle-orm/batch';
import type { SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';

import { createLiveQueries } from './createLiveQueries';
import type { Store } from './openStore';
import { createTurns } from '@/platform/async/createTurns';

/** What a read may do: `db.select().from(Page).where(eq(Page.url, url))`. */
export type DatabaseReader = Pick<SqliteRemoteDatabase, 'select' | 'selectDistinct' | '$count'>;

/** A prepared insert, update or delete: it runs when it is awaited or in a batch. */
export type DatabaseChange = BatchItem<'sqlite'>;

/** What a write may do. */
export interface DatabaseWriter
  extends DatabaseReader, Pick<SqliteRemoteDatabase, 'insert' | 'update' | 'delete'> {
  /** Applies the changes in their order: all of them or none. */
  batch(changes: readonly DatabaseChange[]): Promise<unknown>;
}

export type DatabaseQuery<Result> = (db: DatabaseReader) => PromiseLike<Result>;

/**
 * Reads and writes take turns in the order in which they were asked for. So the body of a write
 * must use its own `db` only: a read or write of the whole database would wait for its end.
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
}

/** Opens the store when it is first needed. If that fails, each operation rejects. */
export function createDatabase(openStore: () => Promise<Store>): Database {
  const inTurn = createTurns();
  const liveQueries = createLiveQueries(read);
  let store: Promise<Store> | undefined;

  function opened(): Promise<Store> {
    store ??= openStore().catch((error: unknown) => {
      console.log('DB Setup Failed');
      throw error;
    });
    return store;
  }

  function read<Result>(query: DatabaseQuery<Result>): Promise<Result> {
    return inTurn(async () => query((await opened()).db));
  }

  async function write<Result>(body: (db: DatabaseWriter) => Promise<Result>): Promise<Result> {
    const result = await inTurn(async () => (await opened()).transaction(body));
    liveQueries.refresh();
    return result;
  }

  const open = () => void opened().catch(() => undefined);

  return { open, read, write, liveQuery: liveQueries.start };
}
