import { createContext, use, useMemo, type PropsWithChildren } from 'react';
import { now } from '@/platform/chance';

/** What a server call has changed there. */
export interface ServerChange {
  /** When its answer came, in epoch milliseconds. */
  time: number;
  /** The open page has changed too, and not only what the answer leads to. */
  concernsPage: boolean;
}

/** Ends what was begun, once. A server call also says what it has changed there, if anything. */
export type EndWork = (change?: ServerChange) => void;

/** What only the user can end, such as the typing of a PIN, may take any time. */
export type BeginWork = (options?: { waitsForUser?: boolean }) => EndWork;

/** What the user has begun on one open page. While any of it runs, the page is not replaced. */
export interface PageWork {
  begin: BeginWork;
  isRunning: () => boolean;
  /** The returned function says whether a call has changed anything on the server since. */
  watchForChange: () => () => boolean;
}

/** In milliseconds. What the phone or the server never answers keeps a page back no longer. */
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
      // The view still takes up how its work has ended, and may begin the next step.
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
      // An answer may have the page fetched before its call counts as ended: that page is up to date.
      return () => changes > before && lastChange > start;
    },
  };
}

/** How the views of a page say what they begin; none outside of pages that are fetched. */
export const PageWorkContext = createContext<BeginWork | undefined>(undefined);

/** Stands around the views of a fetched page. What runs on the page of a tab also keeps the tabs. */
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
