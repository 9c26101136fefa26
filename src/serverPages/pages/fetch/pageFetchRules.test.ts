import {
  decideArrival,
  decidePageFetch,
  type ArrivalSituation,
  type PageFetchSituation,
} from './pageFetchRules';

const copy = (age: number, softTtl = 10, hardTtl = 100) => ({ copy: { age, softTtl, hardTtl } });
const hard = { refreshType: 'HARD_REFRESH' } as const;
const soft = { refreshType: 'SOFT_REFRESH' } as const;
const none = { refreshType: 'NO_REFRESH' } as const;
const neverCached = { isNeverCached: true };
const repeated = { reFetched: true };
const offline = { isOnline: false };
const onItsWay = { isOnItsWay: true };

test.each<[string, Partial<PageFetchSituation>, string]>([
  ['no copy', {}, 'KEEP, send'],
  ['no copy, none wanted newer', none, 'KEEP, send'],
  ['a fresh copy', copy(1), 'SHOW'],
  ['a copy as old as its soft limit', copy(10), 'SHOW'],
  ['a copy beyond its soft limit', copy(11), 'SHOW, send'],
  ['a copy as old as its hard limit', copy(100), 'SHOW, send'],
  ['a copy beyond its hard limit', copy(101), 'EXPIRE, send'],
  ['a copy beyond the hard limit alone', copy(101, 1000), 'EXPIRE, send'],
  ['a copy without limits, in the same millisecond', copy(0, 0, 0), 'SHOW'],
  ['a copy without limits, later', copy(1, 0, 0), 'EXPIRE, send'],
  ['a fresh copy that may be refreshed', { ...soft, ...copy(1) }, 'SHOW, send'],
  ['an outdated copy that may be refreshed', { ...soft, ...copy(101) }, 'EXPIRE, send'],
  ['an outdated copy that is good enough', { ...none, ...copy(101) }, 'SHOW'],
  ['a hard refresh', hard, 'DROP, send'],
  ['a hard refresh of a page that is never cached', { ...hard, ...neverCached }, 'DROP, send'],
  ['a page that is never cached', neverCached, 'KEEP, send'],
  ['a repeat of it', { ...neverCached, ...repeated }, 'KEEP'],
  ['a repeat of any other page', repeated, 'KEEP, send'],
  ['offline without a copy', offline, 'KEEP'],
  ['offline with an old copy', { ...offline, ...copy(11) }, 'SHOW'],
  ['offline with an outdated copy', { ...offline, ...copy(101) }, 'EXPIRE'],
  ['a page that is on its way', onItsWay, 'KEEP'],
  ['a refresh while one is under way', { ...onItsWay, ...soft, ...copy(1) }, 'SHOW, send'],
])('%s', (_, situation, expected) => {
  const decision = decidePageFetch({
    isNeverCached: false,
    reFetched: false,
    isOnline: true,
    isOnItsWay: false,
    ...situation,
  });
  expect(`${decision.copy}${decision.sendsRequest ? ', send' : ''}`).toBe(expected);
});

test.each<[string, Partial<ArrivalSituation>, string]>([
  ['the first page of a screen', {}, 'TAKE'],
  ['the first page, while something runs', { isAtWork: true, isOutdated: true }, 'TAKE'],
  ['fresher content', { isReplacing: true }, 'TAKE'],
  ['the same while something runs', { isReplacing: true, isAtWork: true }, 'WAIT'],
  [
    'the same while what runs has changed the server already',
    { isReplacing: true, isAtWork: true, isOutdated: true },
    'WAIT',
  ],
  ['content from before a call', { isReplacing: true, isOutdated: true }, 'ASK_AGAIN'],
  [
    'the same with a newer request under way',
    { isReplacing: true, isOutdated: true, isNewerOnItsWay: true },
    'DROP',
  ],
  ['an answer after a newer one', { isReplacing: true, isAtWork: true, hasNewer: true }, 'DROP'],
  ['a page that the screen no longer shows', { isWanted: false, isAtWork: true }, 'TAKE'],
  ['the same from before a call', { isWanted: false, isOutdated: true }, 'DROP'],
])('what becomes of %s', (_, situation, expected) => {
  const decision = decideArrival({
    isWanted: true,
    isReplacing: false,
    isAtWork: false,
    hasNewer: false,
    isNewerOnItsWay: false,
    isOutdated: false,
    ...situation,
  });
  expect(decision).toBe(expected);
});
