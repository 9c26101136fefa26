import { createContext, use, useMemo, type PropsWithChildren } from 'react';
import { now } from '@/platform/chance';

/** Says that a successful call has changed something on the server. */
export interface ServerChange {
  /** When its answer came, in epoch milliseconds. */
  time: number;
  /**
   * The open page may have changed too. It counts as unchanged if the answer has a next action,
   * which leads to what has changed.
   */
  concernsPage: boolean;
}

/**
 * Says that the work has ended, and after a server call also what that has changed, if anything.
 */
export type EndWork = (change?: ServerChange) => void;

/**
 * Says that work has begun. Work that waits for the user, such as typing a PIN, has no time limit.
 */
export type BeginWork = (options?: { waitsForUser?: boolean }) => EndWork;

/** What the user has begun on one open page. While any of it runs, the page is not replaced. */
export interface PageWork {
  begin: BeginWork;
  isRunning: () => boolean;
  /** The returned function says whether a call has changed anything on the server since. */
  watchForChange: () => () => boolean;
}

/**
 * In milliseconds. If the phone or the server never answers, a fresh page is drawn after this time.
 */
const LONGEST_WORK = 120_000;

export function createPageWork(onIdle: () => void, onPageChange: () => void): PageWork {
  let running = 0;
  let changes = 0;
  let lastChange = 0;

  function begin({ waitsForUser = false } = {}): EndWork {
    let isRunning = true;
    const limit = waitsForUser ? undefined : setTimeout(() => end(), LONGEST_WORK);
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
      // The view has yet to handle the result, and may begin its next step then.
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

/** How the views of a page say what they begin; none outside of pages that are fetched. */
export const PageWorkContext = createContext<BeginWork | undefined>(undefined);

/**
 * Wraps the views of a fetched page. Work on the page of a tab also holds back new tabs around it.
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
