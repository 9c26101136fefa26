/*
 * Checks the two decisions about a page, whether to fetch it and whether to show it when it
 * arrives, as tables of situations and expected results. A row names the fields that matter to it,
 * and the test fills in the rest with an ordinary situation before it calls the pure function. No
 * screen, cache or clock is involved, because ages and flags are plain values.
 */
import {
  decideArrival,
  decidePageFetch,
  type ArrivalSituation,
  type PageFetchSituation,
} from './pageFetchRules';

/**
 * An age is too old once it is greater than a limit, so with these defaults 10 is still within the
 * soft limit and 11 isn't. The result is wrapped in `copy` so that it can be spread into a
 * situation next to the other fragments.
 */
const copy = (age: number, softTtl = 10, hardTtl = 100) => ({ copy: { age, softTtl, hardTtl } });
const hard = { refreshType: 'HARD_REFRESH' } as const;
const soft = { refreshType: 'SOFT_REFRESH' } as const;
const none = { refreshType: 'NO_REFRESH' } as const;
const neverCached = { isNeverCached: true };
/**
 * Matters for pages that are never cached, where it stops the request unless the refresh is a hard
 * one. For other pages the request still goes out.
 */
const repeated = { reFetched: true };
const offline = { isOnline: false };
const fetching = { isFetching: true };

test.each<[string, Partial<PageFetchSituation>, string]>([
  ['no copy', {}, 'KEEP, send'],
  ['no copy, although one of any age would do', none, 'KEEP, send'],
  ['a fresh copy', copy(1), 'SHOW'],
  ['a copy as old as its soft limit', copy(10), 'SHOW'],
  ['a copy older than its soft limit', copy(11), 'SHOW, send'],
  ['a copy as old as its hard limit', copy(100), 'SHOW, send'],
  ['a copy older than its hard limit', copy(101), 'EXPIRE, send'],
  ['a copy older than its hard limit but not its soft one', copy(101, 1000), 'EXPIRE, send'],
  ['a copy without limits, in the same millisecond', copy(0, 0, 0), 'SHOW'],
  ['a copy without limits, a millisecond later', copy(1, 0, 0), 'EXPIRE, send'],
  ['a soft refresh with a fresh copy', { ...soft, ...copy(1) }, 'SHOW, send'],
  ['a soft refresh with an expired copy', { ...soft, ...copy(101) }, 'EXPIRE, send'],
  ['an expired copy when no refresh is wanted', { ...none, ...copy(101) }, 'SHOW'],
  ['a hard refresh', hard, 'DROP, send'],
  ['a hard refresh of a page that is never cached', { ...hard, ...neverCached }, 'DROP, send'],
  ['a page that is never cached', neverCached, 'KEEP, send'],
  ['a second fetch of a page that is never cached', { ...neverCached, ...repeated }, 'KEEP'],
  ['a second fetch of any other page', repeated, 'KEEP, send'],
  ['no connection and no copy', offline, 'KEEP'],
  ['no connection and a copy older than its soft limit', { ...offline, ...copy(11) }, 'SHOW'],
  ['no connection and an expired copy', { ...offline, ...copy(101) }, 'EXPIRE'],
  ['a page that is being fetched already', fetching, 'KEEP'],
  ['a refresh while the page is being fetched', { ...fetching, ...soft, ...copy(1) }, 'SHOW, send'],
])('given %s (%j), the decision is to %s', (_, situation, expected) => {
  // The app is online, with no copy and no running request, so the empty row gives "KEEP, send".
  // The row is spread last because its fields have to override these.
  const decision = decidePageFetch({
    isNeverCached: false,
    reFetched: false,
    isOnline: true,
    isFetching: false,
    ...situation,
  });
  // Joins both fields into one text, so that `SHOW` with a request becomes "SHOW, send".
  expect(`${decision.copy}${decision.sendsRequest ? ', send' : ''}`).toBe(expected);
});

test.each<[string, Partial<ArrivalSituation>, string]>([
  ['the first page of a screen', {}, 'TAKE'],
  ['the first page of a screen, during an action', { isAtWork: true, isOutdated: true }, 'TAKE'],
  ['a newer version of the open page', { isReplacing: true }, 'TAKE'],
  ['a newer version during an action', { isReplacing: true, isAtWork: true }, 'WAIT'],
  [
    'a newer version during an action that has already changed the server',
    { isReplacing: true, isAtWork: true, isOutdated: true },
    'WAIT',
  ],
  ['a version from before a change', { isReplacing: true, isOutdated: true }, 'ASK_AGAIN'],
  [
    'a version from before a change, while a newer one is being fetched',
    { isReplacing: true, isOutdated: true, isNewerRequested: true },
    'DROP',
  ],
  ['an answer after a newer one', { isReplacing: true, isAtWork: true, hasNewer: true }, 'DROP'],
  ['a page that the screen no longer shows', { isWanted: false, isAtWork: true }, 'TAKE'],
  [
    'a page that the screen no longer shows, from before a change',
    { isWanted: false, isOutdated: true },
    'DROP',
  ],
])('on the arrival of %s (%j), the decision is to %s', (_, situation, expected) => {
  // By default this is the first page of an open screen, which is taken. Rows with several flags
  // pin the order of the checks: with `isAtWork` and `hasNewer` together the result is "DROP",
  // because an answer that is already superseded has nothing to wait for.
  const decision = decideArrival({
    isWanted: true,
    isReplacing: false,
    isAtWork: false,
    hasNewer: false,
    isNewerRequested: false,
    isOutdated: false,
    ...situation,
  });
  expect(decision).toBe(expected);
});
