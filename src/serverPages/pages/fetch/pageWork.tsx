import { createContext, use, useMemo, type PropsWithChildren } from 'react';
import { now } from '@/platform/chance';

/** Reports that a successful call has changed something on the server. */
export interface ServerChange {
  /** When its answer came, in epoch milliseconds. */
  time: number;
  /**
   * The open page may have changed too. It counts as unchanged if the answer has a next action,
   * which leads to what has changed.
   */
  concernsPage: boolean;
}

/** Reports that the work has ended. `change` is set if it was a call that has changed something. */
export type EndWork = (change?: ServerChange) => void;

/**
 * Reports that work has begun, and returns the function that ends it. Work that waits for the user,
 * such as the entry of a PIN, has no time limit.
 */
export type BeginWork = (options?: { waitsForUser?: boolean }) => EndWork;

/**
 * Counts what the user has started on one open page. While any of it runs, the page isn't replaced.
 */
export interface PageWork {
  begin: BeginWork;
  isRunning: () => boolean;
  /**
   * Returns a function that tells whether a call has changed something on the server since then.
   */
  watchForChange: () => () => boolean;
}

/** If the phone or the server never answers, a fresh page is shown after this time. */
const LONGEST_WORK_MS = 120_000;

export function createPageWork(onIdle: () => void, onPageChange: () => void): PageWork {
  let running = 0;
  let changes = 0;
  let lastChange = 0;

  function begin({ waitsForUser = false } = {}): EndWork {
    let isRunning = true;
    const limit = waitsForUser ? undefined : setTimeout(() => end(), LONGEST_WORK_MS);
    function end(change?: ServerChange) {
      if (change) {
        changes += 1;
        lastChange = change.time;
      }
      if (change?.concernsPage) {
        onPageChange();
      }
      if (!isRunning) {
        return;
      }
      isRunning = false;
      clearTimeout(limit);
      // A fresh page has to wait a moment longer: the view may react to the result with more work.
      setTimeout(() => {
        running -= 1;
        if (running === 0) {
          onIdle();
        }
      });
    }
    running += 1;
    return end;
  }

  return {
    begin,
    isRunning: () => running > 0,
    watchForChange: () => {
      const before = changes;
      const start = now();
      // The answer to a call may request the page before the call counts as ended. Such a page was
      // requested after the change, and is up to date.
      return () => changes > before && lastChange > start;
    },
  };
}

/** Lets the views of a fetched page report their work. `undefined` outside of such pages. */
export const PageWorkContext = createContext<BeginWork | undefined>(undefined);

/**
 * Wraps the views of a fetched page. Work on the page of a tab also counts for the page around it,
 * so that the tabs aren't replaced either.
 */
export function PageWorkScope({ begin, children }: PropsWithChildren<{ begin: BeginWork }>) {
  const beginAround = use(PageWorkContext);
  const beginOnAll = useMemo<BeginWork>(
    () => (options) => {
      const ends = [begin(options), beginAround?.(options)];
      return (change) => ends.forEach((end) => end?.(change));
    },
    [begin, beginAround],
  );
  return <PageWorkContext value={beginOnAll}>{children}</PageWorkContext>;
}
