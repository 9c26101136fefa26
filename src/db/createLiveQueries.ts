/*
 * Repeats each running query after a write and delivers a result only if its JSON text has
 * changed. Every started query adds its own refresh function to a shared set; stopping removes it,
 * which also silences a read that is still under way.
 */
import type { Database, DatabaseQuery } from './createDatabase';

interface LiveQueries {
  start: Database['liveQuery'];
  /** Call it after each write. */
  refresh(): void;
}

/** Relies on reads that end in the order in which they were asked for. */
export function createLiveQueries(read: Database['read']): LiveQueries {
  const running = new Set<() => void>();

  function start<Result>(
    query: DatabaseQuery<Result>,
    onResult: (result: Result) => void,
    onError: (error: unknown) => void,
  ): () => void {
    // JSON.stringify never returns null itself, so the first result always differs and is
    // delivered.
    let delivered: string | undefined | null = null;
    let isWaiting = false;

    function refresh(): void {
      if (isWaiting) {
        return;
      }
      isWaiting = true;
      void read((db) => {
        // Cleared when the read begins, not when it ends, because a later write needs another
        // read.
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
